import type { ReactNode, Ref } from 'react';
import { Text, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { Button } from '~/core/kit/Button';
import { Divider } from '~/core/kit/Divider';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { StyleSheet } from '~/core/kit/StyleSheet';
import type { ThemeRecord } from '~/core/kit/theme';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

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
  const theme = useTheme();
  const styles = useThemedStyles(itemStyles, []);
  return (
    <View ref={ref} style={StyleSheet.compose<ViewStyle>(styles.row, style)}>
      {label ? <Text style={[styles.label, labelStyle ?? narrowed(label, theme)]}>{label}</Text> : null}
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

/** A label that is just too long for its line takes its whole last word to the second: "时间", or one like "负责人" and "人员数". */
function narrowed(label: string, { font_size_base, h_spacing_lg }: ThemeRecord) {
  const words = label.replace(/：$/, '');
  if (label.length < 7 || words.length > 7) return undefined;
  // Both lines are of one width, and the second may hold a colon too.
  const onFirstLine = Math.max(4, words.length - (/[人数]$/.test(words) ? 3 : 2));
  return { paddingEnd: h_spacing_lg - LEAST_GAP + (5 - onFirstLine) * font_size_base };
}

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
  content: { flex: 1, justifyContent: 'center' },
  inline: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-start' },
  error: { alignSelf: 'center' },
  divider: { position: 'absolute', bottom: 0, left: theme.h_spacing_lg, right: 0 },
}));
