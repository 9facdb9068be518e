import { Text, View, type ViewStyle } from 'react-native';

import { StyleSheet } from './StyleSheet';
import { styleFactory, useThemedStyles } from './ThemeProvider';
import { TouchableView, type TouchableViewProps } from './TouchableView';

export interface CheckboxProps extends TouchableViewProps {
  checked?: boolean;
  halfChecked?: boolean;
  onCheckChange?: (checked: boolean) => void;
}

export function Checkbox({ checked = false, halfChecked = false, onCheckChange, disabled, style, ...props }: CheckboxProps) {
  const styles = useThemedStyles(checkboxStyles, []);
  return (
    <TouchableView
      role="checkbox"
      aria-checked={!checked && halfChecked ? 'mixed' : checked}
      onPress={() => onCheckChange?.(!checked)}
      activeOpacity={0.2}
      {...props}
      disabled={disabled}
      style={StyleSheet.compose<ViewStyle>(styles.box, checked && styles.checked, disabled && styles.disabled, style)}
    >
      {checked && <Text style={[styles.tick, disabled && styles.tickDisabled]}>✓</Text>}
      {!checked && halfChecked && <View style={[styles.half, disabled && styles.halfDisabled]} />}
    </TouchableView>
  );
}

const checkboxStyles = styleFactory(theme => ({
  box: {
    width: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: theme.radius_xs,
    borderWidth: theme.border_width_md,
    borderColor: theme.border_color_base,
    backgroundColor: theme.fill_base,
  },
  checked: { borderColor: theme.brand_primary, backgroundColor: theme.brand_primary },
  disabled: { borderColor: theme.border_color_base, backgroundColor: theme.fill_disabled },
  tick: { fontSize: 13, lineHeight: 16, fontWeight: 'bold', includeFontPadding: false, color: theme.color_text_base_inverse },
  tickDisabled: { color: theme.color_text_disabled },
  half: { width: 10, height: 10, backgroundColor: theme.brand_primary },
  halfDisabled: { backgroundColor: theme.color_text_disabled },
}));
