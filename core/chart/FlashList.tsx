import { useRef, type ComponentProps } from 'react';
import type { ScrollView } from 'react-native';

import { VirtualList } from '~/core/list/VirtualList';

import { ScrollElement } from './ScrollView';
import { GHScrollContext } from './usePanSimultaneousGesture';

/** A long list that scrolls on under the finger that moves over a chart in one of its rows. */
export function FlashList<Row>(props: ComponentProps<typeof VirtualList<Row>>) {
  const element = useRef<ScrollView>(null);
  return (
    <GHScrollContext value={element}>
      <VirtualList renderScrollComponent={ScrollElement} {...props} />
    </GHScrollContext>
  );
}
