import { createContext, use, useMemo, type RefObject } from 'react';
import type { ScrollView } from 'react-native';
import { Gesture, type ComposedGesture, type GestureType, type PanGesture } from 'react-native-gesture-handler';

type External = Parameters<GestureType['simultaneousWithExternalGesture']>[number];
type Combine = (own: GestureType[]) => ComposedGesture;

/** The scrolling element of the gesture-aware container around a chart. */
export const GHScrollContext = createContext<RefObject<ScrollView | null> | null>(null);

/** Combines a chart's own gestures so that its pan, the first of them, runs together with the given ones. */
export function usePanSimultaneousGesture(...external: (External | RefObject<ScrollView | null> | null | undefined)[]) {
  return useMemo(() => {
    const given = external.filter(gesture => gesture != null) as External[];
    if (given.length === 0) return undefined;
    const combine: Combine = ([pan, ...others]) =>
      Gesture.Race(...(pan ? [(pan as PanGesture).simultaneousWithExternalGesture(...given)] : []), ...others);
    return combine;
    // oxlint-disable-next-line react/exhaustive-deps, react/use-memo -- as many as the caller gives, always the same number
  }, external);
}

export const useScrollGesture = (enabled: boolean) => usePanSimultaneousGesture(enabled ? use(GHScrollContext) : null);
