import type { ReactNode, Ref } from 'react';
import { Text, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { Button } from '~/core/kit/Button';
import { Divider } from '~/core/kit/Divider';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

export interface InputItemProps {
  ref?: Ref<View>;
  label?: string;
  labelStyle?: StyleProp<TextStyle>;
  /** Stands behind a button at the end of the row. */
  error?: string;
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  /** Lays the content out in a line. */
  contentInline?: boolean;
  divider?: boolean;
  children?: ReactNode;
}

/** A row of a legacy form: its label, its control, and its error. */
export function InputItem({
  ref,
  label,
  labelStyle,
  error,
  style,
  contentContainerStyle,
  contentInline,
  divider = true,
  children,
}: InputItemProps) {
  const styles = useThemedStyles(itemStyles, []);
  return (
    <View ref={ref} style={StyleSheet.compose<ViewStyle>(styles.row, style)}>
      {label ? <Text style={[styles.label, labelStyle ?? (label.length === 7 && styles.fiveWide)]}>{label}</Text> : null}
      <View style={StyleSheet.compose<ViewStyle>(styles.content, contentInline && styles.inline, contentContainerStyle)}>{children}</View>
      {error ? (
        <Button
          type="clear"
          size="small"
          color="error"
          icon={errorIcon}
          aria-label={error}
          style={styles.error}
          onPress={() => Messager.error(error)}
        />
      ) : null}
      {divider && <Divider style={styles.divider} />}
    </View>
  );
}

const LEAST_GAP = 4;

const errorIcon = { type: LegacyIonicons, name: 'ios-information-circle-outline' };

const itemStyles = styleFactory(theme => ({
  row: {
    flexDirection: 'row',
    minHeight: 44,
    paddingHorizontal: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_xs,
    backgroundColor: theme.fill_base,
  },
  label: {
    // The column is 76 wide; a label may reach into the gap behind it, so that six characters stand on one line.
    width: 76 + theme.h_spacing_lg - LEAST_GAP,
    marginEnd: LEAST_GAP,
    alignSelf: 'center',
    fontSize: theme.font_size_base,
    color: theme.color_text_caption,
  },
  // Else a seventh character would stand alone on the second line.
  fiveWide: { paddingEnd: theme.h_spacing_lg - LEAST_GAP },
  content: { flex: 1, justifyContent: 'center' },
  inline: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-start' },
  error: { alignSelf: 'center' },
  divider: { position: 'absolute', bottom: 0, left: theme.h_spacing_lg, right: 0 },
}));
