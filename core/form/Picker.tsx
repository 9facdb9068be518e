import type { ReactNode } from 'react';
import { Image, Text, type ImageSourcePropType, type ImageStyle, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { Icon } from '~/core/kit/Icon';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView, type TouchableViewProps } from '~/core/kit/TouchableView';

import { ActivityIndicator } from './ActivityIndicator';
import { useControlValue } from './ControlProvider';

export interface PickerProps extends Omit<TouchableViewProps, 'children'> {
  /** The chosen value; the empty text counts as one. */
  value?: string | number | null;
  placeHolder?: string;
  leftImage?: ImageSourcePropType;
  leftImageStyle?: StyleProp<ImageStyle>;
  left?: ReactNode;
  textStyle?: StyleProp<TextStyle>;
  /** A longer text is cut. */
  numberOfLines?: number;
  /** Shows a spinner in place of the arrow. */
  isPending?: boolean;
  icon?: ReactNode;
}

/** The box that shows what was picked and opens the picker. */
export function Picker({
  value,
  placeHolder,
  leftImage,
  leftImageStyle,
  left = leftImage !== undefined && <Image source={leftImage} style={leftImageStyle} />,
  textStyle,
  numberOfLines,
  isPending,
  icon,
  disabled: given,
  style,
  ...props
}: PickerProps) {
  const theme = useTheme();
  const styles = useThemedStyles(pickerStyles, []);
  const enabled = useControlValue('enabled', true);
  const disabled = given ?? !enabled;
  const color = disabled ? theme.color_text_disabled : value == null ? theme.color_text_placeholder : theme.color_text_base;
  return (
    <TouchableView
      role="button"
      {...props}
      disabled={disabled}
      style={StyleSheet.compose<ViewStyle>(styles.box, disabled && styles.disabled, style)}
    >
      {left}
      <Text numberOfLines={numberOfLines} style={[styles.text, { color }, textStyle]}>
        {value ?? placeHolder}
      </Text>
      {isPending ? (
        <ActivityIndicator size="small" />
      ) : (
        (icon ?? <Icon.Arrow direction="down" size={22} color={disabled ? theme.color_text_disabled : 'primary'} />)
      )}
    </TouchableView>
  );
}

const pickerStyles = styleFactory(theme => ({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 36,
    paddingVertical: theme.v_spacing_xs,
    paddingHorizontal: theme.h_spacing_sm,
    borderWidth: theme.border_width_sm,
    borderColor: theme.border_color_base,
    borderRadius: theme.radius_md,
    backgroundColor: theme.fill_base,
  },
  disabled: { backgroundColor: theme.fill_disabled },
  text: { flex: 1, minWidth: 0, marginEnd: theme.h_spacing_sm, fontSize: theme.font_size_base },
}));
