import { useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet } from 'react-native';

import picture from './img/checkin_mark.png';

const LANDING = 300;
const STAY = 200;

/** Lands on the screen, and says when it has been seen. */
export function Stamp({ onSeen }: { onSeen: () => void }) {
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(opacity, { toValue: 1, duration: LANDING, useNativeDriver: Platform.OS !== 'web' }).start();
    const timer = setTimeout(onSeen, LANDING + STAY);
    return () => clearTimeout(timer);
  }, [opacity, onSeen]);
  const away = opacity.interpolate({ inputRange: [0, 1], outputRange: [40, 0] });
  return (
    <Animated.Image
      aria-label="已签到"
      source={picture}
      style={[styles.stamp, { opacity, transform: [{ translateX: away }, { translateY: away }] }]}
    />
  );
}

const styles = StyleSheet.create({ stamp: { position: 'absolute', top: 70, right: 45, width: 110, height: 110 } });
