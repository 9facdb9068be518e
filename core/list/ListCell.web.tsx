import { useImperativeHandle, useRef, type Ref } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewProps, type ViewProps } from 'react-native';

type Size = Pick<Element, 'clientWidth' | 'clientHeight'>;

/** Of a row that comes while its screen is covered. */
const GUESSED_HEIGHT = 60;
const whole = { width: '100%' } as const;

/**
 * The frame of a row, by which the list measures it. A browser gives the rows of a covered screen no height: the list
 * would take that for its estimate, which rounds to just below zero, and never draw a row again. Nor does it give them a width: with that,
 * their texts would wrap for a moment when the screen is shown again, and push all that follows.
 */
export function ListCell({ ref, index: _, style, ...props }: ViewProps & { ref?: Ref<Size>; index?: number }) {
  const view = useRef<View & Element>(null);
  useImperativeHandle(ref, () => {
    let height = GUESSED_HEIGHT;
    return {
      get clientWidth() {
        return view.current?.clientWidth ?? 0;
      },
      get clientHeight() {
        if (view.current?.clientHeight || view.current?.getClientRects().length) height = view.current.clientHeight;
        return height;
      },
    };
  }, []);
  return <View ref={view} {...props} style={StyleSheet.flatten(style)?.width === 0 ? [style, whole] : style} />;
}

/**
 * The end of a scroll is told a moment later. By then a tap may have covered the list, which would take itself to be at its top: it is told
 * when it is shown again.
 */
export const ListScroller = ({ onScroll, onLayout, ...props }: ScrollViewProps) => (
  <ScrollView
    {...props}
    onScroll={event => void (event.nativeEvent.layoutMeasurement.height && onScroll?.(event))}
    onLayout={event => {
      onLayout?.(event);
      (event.nativeEvent as unknown as { target: Element }).target.dispatchEvent(new Event('scroll'));
    }}
  />
);
