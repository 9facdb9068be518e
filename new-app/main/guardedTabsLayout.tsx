import type { MaterialTopTabNavigationOptions } from 'expo-router/js-top-tabs';

import { topTabsLayout } from '~/core/navigation/layouts';
import { type Restricted, useAuthority } from '~/core/people/useAuthority';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';

interface GuardedTab {
  title: string;
  /** Whoever may open one of these sees the tab. */
  leadsTo: readonly Restricted[];
}

/** Top tabs that show only to those who may open what is in them. */
export function guardedTabsLayout(tabs: Readonly<Record<string, GuardedTab>>, options: MaterialTopTabNavigationOptions) {
  const names = Object.keys(tabs);
  const Tabs = topTabsLayout(Object.fromEntries(names.map(name => [name, tabs[name]!.title])), options);

  return function GuardedTabsLayout() {
    const { data, isLoading, error, refetch, isAvailable } = useAuthority();
    const hidden = names.filter(name => !tabs[name]!.leadsTo.some(isAvailable));
    if (hidden.length < names.length) return <Tabs hidden={hidden} />;
    const failed = !data && error;
    return (
      <Fallback>
        <FallbackResponse isPending={isLoading} error={failed} description="无权限" onRetry={failed ? () => void refetch() : undefined} />
      </Fallback>
    );
  };
}
