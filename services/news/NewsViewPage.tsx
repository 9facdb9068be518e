import { useQuery } from '@tanstack/react-query';
import { Redirect, Stack, useLocalSearchParams } from 'expo-router';

import { WebPage } from '~/core/navigation/CommonWebpage';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';

import { queryNews } from './queries';

export function NewsViewPage() {
  const { id } = useLocalSearchParams<{ id?: string | string[] }>();
  return id && typeof id === 'string' ? <NewsView id={id} /> : <Redirect href="/news" />;
}

/** An article, which is a page of the provider's web platform. */
export function NewsView({ id }: { id: string }) {
  const { data: article, error, isPending } = useQuery(queryNews(id));
  if (article) return <WebPage source={{ uri: article.mobileUrl }} title={article.stitle} />;
  return (
    <Fallback className="flex-1 bg-background">
      <Stack.Screen options={{ title: '' }} />
      <FallbackResponse error={error} isPending={isPending} />
    </Fallback>
  );
}
