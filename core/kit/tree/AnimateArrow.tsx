/*
 * Draws the arrow of a tree row and turns it as the row opens or closes. `AnimateArrow` owns a
 * value between 0 and 1 and runs it towards the wanted state; `Arrow` only turns that value into
 * angles and opacities, so it can also follow a value that somebody else drives.
 */
import { useEffect, useState } from 'react';
import { Animated, Platform, View, type ColorValue } from 'react-native';

import { LegacyIonicons } from '../icons/LegacyIonicons';
import { StyleSheet } from '../StyleSheet';
import collapsedPicture from './img/ic_collapsed.png';
import expandedPicture from './img/ic_expanded.png';

interface ArrowLooks {
  mode?: 'arrow' | 'cross';
  hide?: boolean;
  tintColor?: ColorValue;
}

export interface AnimateArrowProps extends ArrowLooks {
  /** From 0, collapsed, to 1, expanded. */
  animate?: Animated.Value;
}

/**
 * Shared by arrows that get no value. Nothing here moves it, so they stay collapsed.
 */
const collapsed = new Animated.Value(0);

/**
 * Clamping holds the result inside the two ends when the value leaves 0 to 1. At 0.5, a turn from
 * 0 to 90 degrees stands at 45.
 */
const between = (value: Animated.Value, outputRange: string[] | number[]) =>
  value.interpolate({ inputRange: [0, 1], outputRange, extrapolate: 'clamp' });

export function Arrow({ animate = collapsed, mode = 'arrow', hide, tintColor }: AnimateArrowProps) {
  if (hide) return null;
  if (mode === 'arrow') {
    return (
      <Animated.Text style={[styles.glyph, { transform: [{ rotate: between(animate, ['0deg', '90deg']) }] }]}>
        <LegacyIonicons name="ios-arrow-forward" size={18} color={tintColor} />
      </Animated.Text>
    );
  }
  if (mode !== 'cross') return null;
  // Both pictures lie on the same spot and turn by 90 degrees while one fades into the other:
  // halfway, they stand at 45 and -45 degrees, each half opaque.
  const picture = (source: number, degrees: string[], opacity: number[]) => (
    <Animated.Image
      source={source}
      tintColor={tintColor}
      style={[styles.picture, { opacity: between(animate, opacity), transform: [{ rotate: between(animate, degrees) }] }]}
    />
  );
  return (
    <View style={styles.pictures}>
      {picture(collapsedPicture, ['0deg', '90deg'], [1, 0])}
      {picture(expandedPicture, ['-90deg', '0deg'], [0, 1])}
    </View>
  );
}

/**
 * Merges with the declaration of the same name above. An `animate` given to `AnimateArrow` has no
 * effect, because its own value is written after the spread.
 */
export interface AnimateArrowProps extends ArrowLooks {
  expanded?: boolean;
  /** In milliseconds. */
  duration?: number;
}

export function AnimateArrow({ expanded, duration, ...looks }: AnimateArrowProps) {
  const toValue = expanded ? 1 : 0;
  // Starts at the current state, so a row that is already expanded when mounted does not turn.
  const [animate] = useState(() => new Animated.Value(toValue));
  useEffect(() => {
    // The web has no native driver for animations.
    const turn = Animated.timing(animate, { toValue, duration, useNativeDriver: Platform.OS !== 'web' });
    turn.start();
    // A quick second tap stops the running turn, and the next one goes on from the angle reached.
    return () => turn.stop();
  }, [animate, toValue, duration]);
  return <Arrow {...looks} animate={animate} />;
}

const styles = StyleSheet.create({
  glyph: { fontSize: 22, textAlign: 'center' },
  pictures: { width: 16, height: 16 },
  picture: { position: 'absolute', width: 16, height: 16 },
});
