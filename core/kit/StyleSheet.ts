import { StyleSheet as Platform, type ImageStyle, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

type Style = ViewStyle & TextStyle & ImageStyle;
export type StyleSheetInput = Record<string, Style & { android?: Style; ios?: Style }>;
export type PlainStyles<T> = { readonly [Name in keyof T]: Omit<T[Name], 'android' | 'ios'> };

/** A style may carry an "android" part, which wins over its other entries; an "ios" part is dropped. */
function create<T extends StyleSheetInput>(styles: T): PlainStyles<T> {
  const plain = Object.entries(styles).map(([name, { android, ios: _, ...style }]) => [name, { ...style, ...android }]);
  return Platform.create(Object.fromEntries(plain));
}

/** The later style wins; absent ones leave no trace. */
function compose<S = TextStyle>(...styles: (StyleProp<NoInfer<S>> | 0)[]): StyleProp<S> {
  const given = styles.filter(Boolean) as StyleProp<S>[];
  return given.length > 1 ? (given as StyleProp<S>) : given[0];
}

const absoluteFillObject = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;

export const StyleSheet = { ...Platform, absoluteFillObject, create, compose };
