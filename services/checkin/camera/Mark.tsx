import { createContext, use, useState } from 'react';
import { View, type ViewProps } from 'react-native';

import { quarterTurnsOf, type DeviceOrientation } from './orientation';

export const MarkOrientation = createContext<DeviceOrientation | undefined>(undefined);

/** Clockwise. */
const edges = ['left', 'top', 'right', 'bottom'] as const;
const MARGIN = 16;

/** Distances from the edges as the holder of the phone sees them; true is the usual margin. */
type MarkProps = ViewProps & Partial<Record<(typeof edges)[number], number | true>>;

/** Something that is printed into the picture: upright and in its corner, whichever way the phone is held. */
export function Mark({ left, top, right, bottom, style, ...props }: MarkProps) {
  const orientation = use(MarkOrientation);
  const [overhang, setOverhang] = useState(0);
  if (orientation === undefined) throw new Error('Mark must be used within MarkingCamera');

  const turns = quarterTurnsOf(orientation);
  const offsets = [left, top, right, bottom].map((offset, at) => [edges[(at + turns) % 4], offset === true ? MARGIN : offset]);
  // It is laid out unturned and then turned about its middle: on its side it has to be moved back to its edges.
  const shift = (start: unknown, end: unknown) => (turns % 2) * overhang * (Number(start !== undefined) - Number(end !== undefined));
  const transform = [{ rotate: `${turns * 90}deg` }, { translateX: shift(left, right) }, { translateY: shift(bottom, top) }];
  return (
    <View
      {...props}
      onLayout={event => {
        const { width, height } = event.nativeEvent.layout;
        setOverhang((width - height) / 2);
        props.onLayout?.(event);
      }}
      style={[{ position: 'absolute', ...Object.fromEntries(offsets), transform }, style]}
    />
  );
}
