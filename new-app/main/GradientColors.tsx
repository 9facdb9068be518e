import { LinearGradient } from 'expo-linear-gradient';
import { DefaultTheme, ThemeProvider, useFocusEffect } from 'expo-router';
import { createContext, type ReactNode, use, useCallback, useState } from 'react';
import { View } from 'react-native';

/** From above to below. */
export type GradientColors = readonly [string, string];

const brand: GradientColors = ['rgba(2, 123, 222, 1)', 'rgba(2, 123, 222, 0)'];

/** A stack below would else paint its ground over the band. */
const groundless = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: 'transparent' } };

/** Puts colours over those shown, and gives the way to take them off again. */
type SetColors = (colors: GradientColors) => () => void;

const GradientColorsContext = createContext<SetColors | undefined>(undefined);

/** A band of colour behind the top of its screens, in the colours that the focused one wants. */
export function GradientColorsProvider({ children }: { children?: ReactNode }) {
  const [stack, setStack] = useState([brand]);
  const setColors = useCallback<SetColors>(colors => {
    setStack(held => [...held, colors]);
    return () => setStack(held => held.filter((_, index) => index !== held.lastIndexOf(colors)));
  }, []);
  return (
    <View className="flex-1">
      <LinearGradient colors={stack.at(-1) ?? brand} style={{ position: 'absolute', top: 0, width: '100%', height: 150 }} />
      <GradientColorsContext value={setColors}>
        <ThemeProvider value={groundless}>{children}</ThemeProvider>
      </GradientColorsContext>
    </View>
  );
}

/** Colours the band while the screen is focused. */
export function useGradientColors(colors?: GradientColors) {
  const setColors = use(GradientColorsContext);
  if (!setColors) throw new Error('useGradientColorsContext must be used within a GradientColorsProvider');
  useFocusEffect(useCallback(() => colors && setColors(colors), [colors, setColors]));
}
