/*
 * Wraps a layout so that each state its navigator reports goes to the stat from the context.
 */
import { type ComponentType, useEffect, useMemo } from 'react';

import type { ScreenState } from './createVisits';
import { useStat } from './useStat';

interface StateListeners {
  state: (event: { data: { state: ScreenState } }) => void;
}

/** Lets the recorder follow the screens of a layout. */
export const withVisits = (Layout: ComponentType<{ screenListeners?: StateListeners }>) =>
  function VisitedLayout() {
    const { onNavigationStateChange } = useStat();
    // An unmounted layout reports no more states, so an empty one closes the records that are
    // still open.
    useEffect(() => () => onNavigationStateChange({ routes: [] }), [onNavigationStateChange]);
    const listeners = useMemo<StateListeners>(
      () => ({ state: ({ data }) => onNavigationStateChange(data.state) }),
      [onNavigationStateChange],
    );
    return <Layout screenListeners={listeners} />;
  };
