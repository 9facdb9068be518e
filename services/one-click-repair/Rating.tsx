import { range } from 'es-toolkit';
import { useState } from 'react';
import { Animated, Easing, Platform, Pressable, View } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { useChangeEffect } from '~/core/tools/reactHooks';

import filled from './img/star_filled.png';
import unfilled from './img/star_unfilled.png';

const STARS = 5;
const STAGGER = 100;
const MAX_SCALE = 1.3;
const timing = { duration: 400, easing: Easing.elastic(1), useNativeDriver: Platform.OS !== 'web' };

interface RatingProps {
  /** How many stars are lit. */
  value: number;
  editable: boolean;
  onChange: (stars: number) => void;
}

/** A row of stars. They light up one after the other, and go out from the highest down. */
export function Rating({ value, editable, onChange }: RatingProps) {
  const [lights] = useState(() => range(STARS).map(at => new Animated.Value(Number(at < value))));
  const [{ from, to }, setChange] = useState({ from: value, to: value });
  if (to !== value) setChange({ from: to, to: value });

  useChangeEffect(() => {
    const moves = lights.map((light, at) => {
      const turn = Math.max(0, to > from ? at - from : from - 1 - at);
      return Animated.timing(light, { ...timing, toValue: Number(at < to), delay: turn * STAGGER });
    });
    const all = Animated.parallel(moves);
    all.start();
    return () => all.stop();
  }, [to]);

  return (
    <View role="radiogroup" style={styles.row}>
      {lights.map((light, at) => {
        const transform = [{ scale: light.interpolate({ inputRange: [0, 0.5, 1], outputRange: [1, MAX_SCALE, 1] }) }];
        return (
          <Pressable
            key={at}
            role="radio"
            aria-label={`${at + 1}星`}
            aria-checked={value === at + 1}
            disabled={!editable}
            onPress={() => onChange(at + 1)}
            style={styles.button}
          >
            <Animated.Image source={filled} style={[styles.star, { opacity: light, transform }]} />
            <Animated.Image source={unfilled} style={[styles.star, { opacity: Animated.subtract(1, light), transform }]} />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  button: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  star: { position: 'absolute', width: 28, height: 28 },
});
