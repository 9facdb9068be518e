/*
 * Holds the latest children in state, so that there is still something to draw while the opacity
 * runs down after the parent has passed none.
 */
import { useEffect, useState, type ReactNode } from 'react';
import { Animated, Platform, type StyleProp, type ViewStyle } from 'react-native';

export interface FadeProps {
  /** How far above its place the content starts. */
  drop?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

const useNativeDriver = Platform.OS !== 'web';

/** Fades its content in, and out again for 275 ms after it has gone. */
export function Fade({ drop = 0, style, children }: FadeProps) {
  const present = children != null && children !== '' && children !== false;
  const [last, setLast] = useState(children);
  const [progress] = useState(() => new Animated.Value(0));
  if (present && children !== last) setLast(children);

  useEffect(() => {
    const fade = Animated.timing(progress, { toValue: present ? 1 : 0, duration: present ? 150 : 275, useNativeDriver });
    // Content that returns during the fade-out stops this animation, which then reports `finished`
    // as false, so the kept children are not cleared.
    fade.start(({ finished }) => finished && !present && setLast(undefined));
    return () => fade.stop();
  }, [present, progress]);

  if (!present && !last) return null;
  // With a drop of 20, content at progress 0.25 stands 15 above its place.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [-drop, 0] });
  return <Animated.View style={[style, { opacity: progress, transform: [{ translateY }] }]}>{present ? children : last}</Animated.View>;
}
