import { ActivityIndicator, Text, type ViewStyle } from 'react-native';

import { darkText } from './colors';
import { StyleSheet } from './StyleSheet';
import { useTheme } from './ThemeProvider';
import { TouchableView, type TouchableViewProps } from './TouchableView';

export interface ListFooterProps extends TouchableViewProps {
  pending?: boolean;
  text?: string;
}

/** The last row of a list: whether more is coming. */
export function ListFooter({ pending = false, text, children, style, ...props }: ListFooterProps) {
  const { brand_primary: color } = useTheme();
  return (
    <TouchableView {...props} style={StyleSheet.compose<ViewStyle>(styles.row, style)}>
      {pending && <ActivityIndicator size="small" color={color} style={styles.spinner} />}
      {text ? <Text style={styles.text}>{text}</Text> : null}
      {typeof children === 'string' ? <Text style={styles.text}>{children}</Text> : children}
    </TouchableView>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  spinner: { marginEnd: 6 },
  text: { flexShrink: 1, fontSize: 14, color: darkText },
});
