import { ActivityIndicator as PlatformIndicator, type ActivityIndicatorProps } from 'react-native';

import { useTheme } from '~/core/kit/ThemeProvider';

/** The platform's spinner in the brand colour. */
export function ActivityIndicator(props: ActivityIndicatorProps) {
  return <PlatformIndicator color={useTheme().brand_primary} {...props} />;
}
