import { useState, type ReactNode } from 'react';
import { View, type GestureResponderEvent } from 'react-native';

import { isResting, isWayBack, useTaps } from '~/core/device/secondTap';

const tapOf = ({ target, nativeEvent: { pageX, pageY, timestamp } }: GestureResponderEvent) => ({
  x: pageX,
  y: pageY,
  time: timestamp,
  isOnWayBack: isWayBack(target),
});

/** Swallows the second tap of a double one whose first has opened or closed a screen or a layer. Scrolling goes on. */
export function TapShield({ children }: { children: ReactNode }) {
  const taps = useTaps();
  const [handlers] = useState(() => {
    let isSwallowed = false;
    return {
      // Whoever takes the touch here keeps it from all controls.
      onStartShouldSetResponderCapture(event: GestureResponderEvent) {
        const tap = tapOf(event);
        isSwallowed = taps.begin(tap) || (isResting() && !tap.isOnWayBack);
        return isSwallowed;
      },
      onTouchEndCapture: (event: GestureResponderEvent) => !isSwallowed && taps.end(tapOf(event).time),
    };
  });
  return (
    <View style={{ flex: 1 }} {...handlers}>
      {children}
    </View>
  );
}
