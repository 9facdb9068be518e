/*
 * Draws radios that stand alone or share one choice through a group. The group puts its current
 * value, its disabled flag and a setter into a context, and a radio compares its own value with
 * the group's to know whether it is on. A press goes up through the setter, the new choice comes
 * back down through the context, and the radio that lost it reports false from an effect.
 */
import { createContext, use, useEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { Text, View, type StyleProp, type ViewStyle } from 'react-native';

import { ThemedIcon } from './Icon';
import { StyleSheet } from './StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from './ThemeProvider';
import { TouchableView, type TouchableViewProps } from './TouchableView';

interface RadioGroupState {
  checkedValue: unknown;
  disabled?: boolean;
  setCheckedValue: (value: unknown) => void;
}

export const RadioContext = createContext<RadioGroupState | undefined>(undefined);

export interface RadioProps extends TouchableViewProps {
  value?: unknown;
  label?: string;
  checked?: boolean;
  /** Told true by a press, and false when the group's choice leaves this radio. */
  onCheckChange?: (checked: boolean) => void;
}

export function Radio({ value, label, checked, onCheckChange, disabled, style, ...props }: RadioProps) {
  const theme = useTheme();
  const styles = useThemedStyles(radioStyles, []);
  const group = use(RadioContext);
  const chosen = group !== undefined && group.checkedValue === value;
  // An explicit `checked` beats the group's choice, even when it is false: `??` passes over only
  // null and undefined.
  const on = checked ?? chosen;
  // In the same way `disabled={false}` keeps one radio live in a disabled group.
  const off = disabled ?? group?.disabled;

  // Starts with the state of the first render, so mounting reports nothing. The effect runs after
  // every render and the ref lets it act on a change only; a gain is reported by `press` alone.
  const wasChosen = useRef(chosen);
  useEffect(() => {
    if (wasChosen.current === chosen) return;
    wasChosen.current = chosen;
    if (!chosen) onCheckChange?.(false);
  });

  const press = () => {
    if (!on) onCheckChange?.(true);
    // Tests `chosen` rather than `on`: a radio held on by `checked` can still take the group's
    // choice.
    if (group && !chosen) group.setCheckedValue(value);
  };

  // Off wins over on; undefined leaves the icon and the label their own colours.
  const color = off ? theme.color_text_disabled : on ? theme.brand_primary : undefined;
  return (
    <TouchableView
      role="radio"
      aria-checked={on}
      disabled={off}
      style={StyleSheet.compose<ViewStyle>(styles.box, style)}
      feedback="native"
      onPress={press}
      {...props}
    >
      <ThemedIcon name={on ? 'radio_icon_on' : 'radio_icon_off'} size="md" color={color} />
      {label ? <Text style={[styles.label, color !== undefined && { color }]}>{label}</Text> : null}
    </TouchableView>
  );
}

export interface RadioGroupProps<T> {
  value?: T;
  onValueChange?: (value: T) => void;
  /** In a column. */
  vertical?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** One choice among the radios inside; they stand in a row and wrap. */
export function RadioGroup<T>({ vertical, disabled, style, children, ...props }: RadioGroupProps<T>) {
  const { value, onValueChange } = props;
  // A form field that nobody has filled in gives `value` as undefined, and still holds the choice.
  const held = 'value' in props;
  const [own, setOwn] = useState<unknown>();
  // A stable object keeps the radios from rendering again each time the group's parent does.
  const state = useMemo(
    () => ({
      checkedValue: held ? value : own,
      disabled,
      setCheckedValue: (chosen: unknown) => {
        setOwn(chosen);
        onValueChange?.(chosen as T);
      },
    }),
    [held, value, own, disabled, onValueChange],
  );
  return (
    <RadioContext value={state}>
      <View role="radiogroup" style={StyleSheet.compose<ViewStyle>(!vertical && groupStyle.row, style)}>
        {children}
      </View>
    </RadioContext>
  );
}

Radio.Group = RadioGroup;

const groupStyle = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' } });

const radioStyles = styleFactory(theme => ({
  box: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: theme.h_spacing_sm,
    paddingVertical: theme.v_spacing_sm,
    marginEnd: theme.h_spacing_sm,
  },
  label: { flexShrink: 1, marginStart: theme.h_spacing_sm, fontSize: theme.font_size_base, color: theme.color_text_base },
}));
