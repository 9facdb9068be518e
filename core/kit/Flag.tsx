import type { ReactNode } from 'react';
import { Text, View, type ColorValue, type ViewProps, type ViewStyle } from 'react-native';

import { StyleSheet } from './StyleSheet';
import { useTheme } from './ThemeProvider';

export interface FlagProps extends ViewProps {
  size?: number;
  color?: ColorValue;
  children?: ReactNode;
}

/** A ribbon with a notched left end. */
export function Flag({ size = 24, color, style, children, ...props }: FlagProps) {
  const theme = useTheme();
  const fill = color || theme.brand_primary;
  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>({ flexDirection: 'row', height: size }, style)}>
      <View
        style={{
          borderTopWidth: size / 2,
          borderBottomWidth: size / 2,
          borderLeftWidth: 6,
          borderTopColor: fill,
          borderBottomColor: fill,
          borderLeftColor: 'transparent',
        }}
      />
      <Text
        numberOfLines={1}
        style={{
          flexShrink: 1,
          height: size,
          lineHeight: size,
          paddingHorizontal: theme.h_spacing_sm,
          fontSize: theme.font_size_caption_sm,
          textAlignVertical: 'center',
          color: 'white',
          backgroundColor: fill,
        }}
      >
        {children}
      </Text>
    </View>
  );
}
