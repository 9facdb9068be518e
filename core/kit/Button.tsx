import { Children } from 'react';
import { ActivityIndicator, Text, type ColorValue, type TextStyle, type ViewStyle } from 'react-native';

import { Icon, useBrandColor, type BrandColor, type IconDescriptor } from './Icon';
import { StyleSheet } from './StyleSheet';
import type { ThemeRecord } from './theme';
import { useTheme } from './ThemeProvider';
import { TouchableView, type TouchableViewProps } from './TouchableView';

type ButtonType = 'solid' | 'outline' | 'plain' | 'clear';
type ButtonSize = 'large' | 'small';

export interface ButtonProps extends TouchableViewProps {
  title?: string;
  icon?: IconDescriptor;
  /** Shows a spinner in the icon's place; presses still count unless `disabled`. */
  loading?: boolean;
  type?: ButtonType;
  size?: ButtonSize;
  color?: BrandColor;
  disabledColor?: ColorValue;
}

export function Button({
  title,
  icon,
  loading,
  disabled,
  type = 'solid',
  size = 'large',
  color,
  disabledColor,
  borderless = type === 'clear' || undefined,
  style,
  children,
  ...props
}: ButtonProps) {
  const theme = useTheme();
  const enabledColor = useBrandColor(color ?? (type === 'plain' ? theme.color_text_base : 'primary'));
  const tint = disabled ? (disabledColor ?? theme.color_text_disabled) : enabledColor;
  const { caption, ...look } = (variants[type] ?? variants.solid)(theme, tint, disabled ?? false);
  const { box, font, icon: iconSize, spinner } = sizes[size](theme);
  const captionStyle: TextStyle = { flexShrink: 1, fontSize: font, fontWeight: '500', color: caption };
  const content = children ?? title;
  const symbolStyle = content != null && { marginEnd: theme.h_spacing_sm };

  return (
    <TouchableView
      role="button"
      hitSlop={size === 'small' ? smallMargin : undefined}
      {...props}
      disabled={disabled}
      borderless={borderless}
      style={StyleSheet.compose<ViewStyle>(styles.box, box, look, style)}
    >
      {loading ? (
        <ActivityIndicator size={spinner} color={caption} style={symbolStyle} />
      ) : (
        icon && <Icon size={iconSize} color={caption} {...icon} style={StyleSheet.compose(symbolStyle, icon.style)} />
      )}
      {Children.map(content, child =>
        typeof child === 'string' || typeof child === 'number' ? <Text style={captionStyle}>{child}</Text> : child,
      )}
    </TouchableView>
  );
}

// Brings a small button to the height that a thumb needs.
const smallMargin = { top: 7, bottom: 7 };

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', maxWidth: '100%' },
});

type Look = ViewStyle & { caption: ColorValue };

const shadow = (theme: ThemeRecord, shadowColor: ColorValue): ViewStyle => ({
  shadowColor,
  shadowOpacity: 0.25,
  shadowOffset: { width: 2, height: 2 },
  shadowRadius: theme.radius_sm,
  elevation: 4,
});

const variants: Record<ButtonType, (theme: ThemeRecord, color: ColorValue, disabled: boolean) => Look> = {
  solid: (theme, color) => ({ backgroundColor: color, caption: 'white', ...shadow(theme, color) }),
  outline: (theme, color) => ({ borderWidth: theme.border_width_md, borderColor: color, caption: color }),
  plain: (theme, color, disabled) => ({
    backgroundColor: disabled ? theme.fill_disabled : 'white',
    caption: color,
    ...shadow(theme, 'black'),
  }),
  clear: (_, color) => ({ caption: color }),
};

const sizes = {
  large: (theme: ThemeRecord) => ({
    box: {
      minHeight: theme.button_height,
      borderRadius: 3,
      paddingHorizontal: theme.h_spacing_md,
      paddingVertical: theme.v_spacing_sm,
    },
    font: theme.button_font_size,
    icon: 'lg' as const,
    spinner: 20,
  }),
  small: (theme: ThemeRecord) => ({
    box: {
      minHeight: theme.button_height_sm,
      borderRadius: theme.radius_sm,
      paddingHorizontal: theme.h_spacing_sm,
      paddingVertical: 3,
    },
    font: theme.button_font_size_sm,
    icon: 'sm' as const,
    spinner: 14,
  }),
};
