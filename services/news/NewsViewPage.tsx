import { useQuery } from '@tanstack/react-query';
import { Redirect, Stack, useLocalSearchParams } from 'expo-router';
import { WebView } from '~/core/device/WebView';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { queryNews } from './queries';

export function NewsViewPage() {
  const { id } = useLocalSearchParams<{ id?: string | string[] }>();
  return id && typeof id === 'string' ? <NewsView id={id} /> : <Redirect href="/news" />;
}

/** An article, which is a page of the provider's web platform. */
export function NewsView({ id }: { id: string }) {
  const { data: article, error, isPending } = useQuery(queryNews(id));
  return (
    <>
      <Stack.Screen options={{ title: article?.stitle ?? '' }} />
      {article ? (
        <WebView source={{ uri: article.mobileUrl }} startInLoadingState automaticallyAdjustContentInsets />
      ) : (
        <Fallback className="flex-1 bg-background">
          <FallbackResponse error={error} isPending={isPending} />
        </Fallback>
      )}
    </>
  );
}
