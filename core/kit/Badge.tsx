import type { ReactNode } from 'react';
import { Text, View, type ColorValue } from 'react-native';

import { StyleSheet } from './StyleSheet';

export interface BadgeProps {
  size: number;
  tint: ColorValue;
  fill?: boolean;
  children?: ReactNode;
}

/** A small circle with a number or an icon. */
export function Badge({ size, tint, fill, children }: BadgeProps) {
  return (
    <View
      style={[styles.circle, { width: size, height: size, borderRadius: size / 2, borderColor: tint }, fill && { backgroundColor: tint }]}
    >
      {typeof children === 'string' || typeof children === 'number' ? (
        <Text style={{ fontSize: size - 3, lineHeight: size, includeFontPadding: false, color: fill ? 'white' : tint }}>{children}</Text>
      ) : (
        children
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  circle: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden', borderWidth: 1 },
});
