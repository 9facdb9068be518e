import { useMemo, type ComponentType } from 'react';

import { CommonTabView, type CommonTabViewProps, type TabRoute } from '~/core/kit/CommonTabView';
import { Empty } from '~/core/kit/Empty';

import { useNames } from './useNames';

interface EntryTabsProps extends Pick<CommonTabViewProps<TabRoute>, 'swipeEnabled' | 'divider'> {
  /** The path of a list in the form around, and the field that names each of its entries. */
  list: string;
  titleField: string;
  /** Gets the path of its entry. */
  Page: ComponentType<{ name: string }>;
  emptyText: string;
}

const MOST_UNSCROLLED = 4;

/** A tab for each entry of a list. */
export function EntryTabs({ list, titleField, Page, emptyText, ...view }: EntryTabsProps) {
  const titles = useNames(list, titleField);
  const routes = useMemo(() => titles.map((title, at) => ({ key: `${list}.${at}`, title })), [titles, list]);
  if (routes.length === 0) return <Empty text={emptyText} />;
  return (
    <CommonTabView
      {...view}
      routes={routes}
      scrollEnabled={routes.length > MOST_UNSCROLLED}
      renderScene={({ route }) => <Page name={route.key} />}
    />
  );
}
