/*
 * Draws a small label that can be closed, and a variant that toggles like a checkbox. Whether a
 * tag shows and whether it is checked both go through `useValueProp`, which takes the caller's
 * prop and a fallback and gives back a value with its setter. The checkable variant wraps the
 * plain tag in a touch target and shows its state by the colours it hands down, so the box itself
 * is styled in one place.
 */
import type { ReactNode } from 'react';
import { Text, View, type ColorValue, type ViewProps, type ViewStyle } from 'react-native';

import { useValueProp } from '~/core/state/useValueProp';

import { ThemedIcon, useBrandColor, type BrandColor } from './Icon';
import { StyleSheet } from './StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from './ThemeProvider';
import { TouchableView } from './TouchableView';

export interface TagProps extends ViewProps {
  /** Without it the tag hides itself when it is closed. */
  visible?: boolean;
  /**
   * Wins over `color` for box and text, and takes away the close button.
   */
  disabled?: boolean;
  closeable?: boolean;
  onClose?: () => void;
  color?: ColorValue;
  children?: ReactNode;
}

export function Tag({ visible, disabled, closeable, onClose, color, style, children, ...props }: TagProps) {
  const styles = useThemedStyles(tagStyles, []);
  const [shown, setShown] = useValueProp(visible, true);
  // Stands after the hooks, which must run in the same order whether or not the tag shows.
  if (!shown) return null;

  // The caller hears of the close first; only then is the tag asked to hide.
  const close = () => {
    onClose?.();
    setShown(false);
  };
  return (
    <View
      {...props}
      style={StyleSheet.compose<ViewStyle>(
        styles.box,
        color !== undefined && { backgroundColor: color, borderColor: color },
        disabled && styles.disabled,
        style,
      )}
    >
      <Text style={[styles.text, color !== undefined && styles.textOnColor, disabled && styles.textDisabled]}>{children}</Text>
      {closeable && !disabled && (
        <TouchableView role="button" aria-label="关闭" feedback="opacity" hitSlop={4} onPress={close}>
          <ThemedIcon name="tag_icon_close" size={16} color="#6c6c6c" style={styles.close} />
        </TouchableView>
      )}
    </View>
  );
}

export interface CheckableTagProps extends Omit<TagProps, 'color'> {
  checked?: boolean;
  onCheckedChange?: (checked: boolean) => void;
  checkedColor?: BrandColor;
}

export function CheckableTag({ checked, onCheckedChange, checkedColor = 'primary', children, ...props }: CheckableTagProps) {
  const theme = useTheme();
  const styles = useThemedStyles(tagStyles, []);
  const color = useBrandColor(checkedColor);
  // Unchecked is the fallback; a press asks for the opposite of the value now drawn.
  const [on, setOn] = useValueProp(checked, false, onCheckedChange);
  // The inner Text greys an unchecked label, since a nested text's own colour wins over the one
  // Tag sets around it.
  return (
    <TouchableView role="checkbox" aria-checked={on} feedback="none" style={styles.checkable} onPress={() => setOn(!on)}>
      <Tag color={on ? color : undefined} {...props}>
        {on ? children : <Text style={{ color: theme.color_text_disabled }}>{children}</Text>}
      </Tag>
    </TouchableView>
  );
}

Tag.CheckableTag = CheckableTag;

/**
 * Both components use this one factory, so they share one sheet for each theme. `box`, `checkable`
 * and `text` may all shrink, which lets a long label give way in a narrow row.
 */
const tagStyles = styleFactory(theme => ({
  box: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: theme.h_spacing_md,
    paddingVertical: theme.v_spacing_sm,
    borderRadius: theme.radius_md,
    borderWidth: theme.border_width_sm,
    borderColor: theme.border_color_base,
    backgroundColor: '#FAFAFA',
  },
  checkable: { flexShrink: 1 },
  disabled: { backgroundColor: theme.fill_disabled, borderColor: theme.border_color_base },
  text: { flexShrink: 1, fontSize: theme.font_size_base, color: theme.color_text_base },
  textOnColor: { color: 'white' },
  textDisabled: { color: theme.color_text_disabled },
  close: { marginStart: theme.h_spacing_sm },
}));
