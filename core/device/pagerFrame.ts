import { Platform, type ViewStyle } from 'react-native';

const clipped: object = { overflow: 'clip' };

/** Around pages that lie side by side. What is only "hidden" a browser scrolls to whatever gets the focus, and nothing scrolls it back. */
export const pagerFrame: ViewStyle | undefined = Platform.OS === 'web' ? clipped : undefined;
