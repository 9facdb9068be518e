import { isLoaded, loadAsync } from 'expo-font';
import { useEffect, useState, type ComponentType } from 'react';
import { Text, type ColorValue, type TextProps } from 'react-native';

export interface IconSetProps extends TextProps {
  name: string;
  size?: number;
  color?: ColorValue;
}

export type IconSet = ComponentType<IconSetProps>;

/** Icons drawn as letters of a font, which is loaded once, when the first of them shows. */
export function createIconSet(glyphs: Readonly<Record<string, number>>, family: string, font: number): IconSet {
  let loading: Promise<void> | undefined;

  return function GlyphIcon({ name, size = 12, color, style, ...props }) {
    const [ready, setReady] = useState(() => isLoaded(family));

    useEffect(() => {
      if (ready) return;
      let shown = true;
      loading ??= loadAsync({ [family]: font });
      loading.then(
        () => shown && setReady(true),
        () => (loading = undefined), // the next icon tries again
      );
      return () => {
        shown = false;
      };
    }, [ready]);

    const glyph = glyphs[name];
    return (
      <Text
        aria-hidden
        allowFontScaling={false}
        selectable={false}
        {...props}
        style={[
          { flexShrink: 0, minWidth: size, fontSize: size, lineHeight: size, textAlign: 'center', includeFontPadding: false, color },
          style,
          { fontFamily: family, fontWeight: 'normal', fontStyle: 'normal' },
        ]}
      >
        {ready && glyph ? String.fromCodePoint(glyph) : ''}
      </Text>
    );
  };
}
