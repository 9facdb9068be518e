import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

export interface PressShieldProps {
  active: boolean;
  children: ReactNode;
}

/** While it is active, nothing in it can be pressed; gestures around it go on. It covers the view that it stands in. */
export const PressShield = ({ active, children }: PressShieldProps) => (
  <>
    {children}
    {active && <View style={StyleSheet.absoluteFill} />}
  </>
);
