import { Image } from 'react-native';

import { StyleSheet } from './StyleSheet';
import { useTheme } from './ThemeProvider';

/** Of the header that shows the picture across the whole screen. */
export const headerBackgroundRatio = 375 / 180;

/** The pattern behind large headers, on the header's colour. */
export function HeaderBackground() {
  const { color_navigation_header: backgroundColor } = useTheme();
  return <Image source={require('~/img/header_background.png')} style={[styles.picture, { backgroundColor }]} />;
}

const styles = StyleSheet.create({
  picture: { position: 'absolute', top: 0, width: '100%', height: 'auto', aspectRatio: headerBackgroundRatio },
});
