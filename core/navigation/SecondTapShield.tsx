import { useIsFocused } from 'expo-router/react-navigation';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

const DOUBLE_TAP_TIME = 400;

/** Covers its page for a moment after a screen above it has closed: the second tap of a double one would hit what lies beneath. */
export function SecondTapShield() {
  const isFocused = useIsFocused();
  const [isUp, setIsUp] = useState(false);
  if (!isFocused && !isUp) setIsUp(true);
  useEffect(() => {
    if (!isFocused || !isUp) return undefined;
    const timer = setTimeout(() => setIsUp(false), DOUBLE_TAP_TIME);
    return () => clearTimeout(timer);
  }, [isFocused, isUp]);
  return isUp ? <View collapsable={false} style={StyleSheet.absoluteFill} /> : null;
}
