import type { ViewStyle } from 'react-native';

/** On pages that turn by a swipe to the side: else the browser takes it for its own, and leaves the screen. */
export const ownSwipes = { touchAction: 'pan-y' } as ViewStyle;
