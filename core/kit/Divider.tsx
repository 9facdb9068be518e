import { View, type StyleProp, type ViewStyle } from 'react-native';

import { StyleSheet } from './StyleSheet';
import { useTheme } from './ThemeProvider';

export interface DividerProps {
  vertical?: boolean;
  type?: ViewStyle['borderStyle'];
  style?: StyleProp<ViewStyle>;
}

export function Divider({ vertical, type, style }: DividerProps) {
  const { border_width_sm: width, border_color_base: borderColor } = useTheme();
  const line: ViewStyle = {
    alignSelf: 'stretch',
    borderColor,
    borderStyle: type,
    [vertical ? 'borderLeftWidth' : 'borderTopWidth']: width,
  };
  return <View style={StyleSheet.compose<ViewStyle>(line, style)} />;
}
