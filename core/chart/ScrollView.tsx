import { useComposedRefs } from '@rn-primitives/hooks';
import { use, useRef, type Ref } from 'react';
import type { ScrollView as PlatformScrollView, ScrollViewProps as PlatformScrollViewProps } from 'react-native';
import { withUniwind } from 'uniwind';

import { GestureScrollView } from '~/core/device/gestures';

import { GHScrollContext } from './usePanSimultaneousGesture';

export type ScrollViewProps = PlatformScrollViewProps & { ref?: Ref<PlatformScrollView> };

const StyledScrollView = withUniwind(GestureScrollView);

/** Tells the container around it which element scrolls. */
export const ScrollElement = ({ ref, ...props }: ScrollViewProps) => (
  <StyledScrollView ref={useComposedRefs(use(GHScrollContext), ref)} {...props} />
);

/** A page that scrolls on under the finger that moves over a chart in it. */
export function ScrollView(props: ScrollViewProps) {
  const element = useRef<PlatformScrollView>(null);
  return (
    <GHScrollContext value={element}>
      <ScrollElement {...props} />
    </GHScrollContext>
  );
}
