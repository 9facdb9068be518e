/*
 * Shows a wrapping row of chips and reports what the choice would become, without storing it. The
 * picker clones each child to hand it its state, its text and a press handler, so the options must
 * be direct children: a fragment or wrapper would receive these props itself. A tap works out the
 * next choice from the current `value` and passes both to the caller, who has to send the new
 * value back before the chips change.
 */
import { Children, cloneElement, isValidElement, useState, type ReactElement, type ReactNode } from 'react';
import { Pressable, Text, View, type ViewProps, type ViewStyle } from 'react-native';

import { accent, darkText, separator } from './colors';
import { StyleSheet } from './StyleSheet';

interface OptionProps {
  value: unknown;
  label?: string;
}

/** What the picker tells each of its options. */
interface OptionState {
  active?: boolean;
  enabled?: boolean;
  onPress?: () => void;
}

function Item({ label, active, enabled, onPress }: OptionProps & OptionState) {
  const [pressed, setPressed] = useState(false);
  // The order matters: the press highlight comes first, then the accent of a picked option, even
  // one that does not respond; the separator colour is left for an unpicked option that is off.
  const backgroundColor = pressed && enabled ? '#5FD5FF' : active ? accent : enabled ? undefined : separator;
  return (
    <Pressable
      role="checkbox"
      aria-checked={active}
      disabled={!onPress}
      hitSlop={3}
      onPressIn={() => setPressed(true)}
      onPressOut={() => setPressed(false)}
      onPress={onPress}
      style={[styles.chip, { backgroundColor }]}
    >
      <Text style={[styles.text, backgroundColor !== undefined && styles.textOnColor]}>{label}</Text>
    </Pressable>
  );
}

interface One<Value> {
  multi?: false;
  value?: Value | null;
  onValueChange?: (next: NoInfer<Value> | undefined, before: NoInfer<Value> | null | undefined) => void;
}

interface Several<Value> {
  multi: true;
  /** A single value counts as a list of one. */
  value?: Value | readonly Value[] | null;
  onValueChange?: (next: NoInfer<Value>[] | undefined, before: NoInfer<Value | readonly Value[]> | null | undefined) => void;
}

interface Common<Value> extends Omit<ViewProps, 'children'> {
  /** Lets the last picked option be cleared by another tap. */
  canCancel?: boolean;
  enabled?: boolean;
  valueCompare?: (one: Value, other: Value) => boolean;
  /** The text of an option without a label. */
  formatter?: (value: Value) => string;
  /** The options, as `SegmentPicker.Item` elements. */
  children?: ReactNode;
}

const areSame = (one: unknown, other: unknown) => one === other;

/** A few options to tap, one or several of which are picked. The caller keeps the choice. */
export function SegmentPicker<Value>(props: Common<NoInfer<Value>> & One<Value>): ReactNode;
export function SegmentPicker<Value>(props: Common<NoInfer<Value>> & Several<Value>): ReactNode;
export function SegmentPicker<Value>({
  value,
  multi = false,
  onValueChange,
  canCancel = false,
  enabled = true,
  valueCompare = areSame,
  formatter = String,
  style,
  children,
  ...props
}: Common<Value> & (One<Value> | Several<Value>)) {
  // An array is a list only with `multi`; without it the array is itself one value.
  const isList = multi && Array.isArray(value);
  // With no value given this is [undefined] or [null], not an empty list, and a custom
  // `valueCompare` gets to see that entry.
  const picked = (isList ? value : [value]) as readonly Value[];
  const tell = onValueChange as ((next: unknown, before: unknown) => void) | undefined;

  // Undefined stands for a cleared choice. With `multi`, a tap on B beside 'A' gives ['A', 'B'], a
  // tap on A in ['A', 'B'] gives ['B'], and in ['A'] undefined. The null test keeps the empty
  // entry of `picked` out of the first list.
  const afterTap = (option: Value, active: boolean) => {
    if (!multi) return active ? undefined : option;
    if (!active) return value == null ? [option] : [...picked, option];
    return picked.length > 1 ? picked.filter(entry => !valueCompare(entry, option)) : undefined;
  };
  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>(styles.row, style)}>
      {Children.map(children, child => {
        if (!isValidElement(child)) return child;
        const { value: given, label } = child.props as OptionProps;
        const option = given as Value;
        const active = picked.some(entry => valueCompare(option, entry));
        // A sole picked option responds only with `canCancel`; while two or more are picked, each
        // can be dropped.
        const responds = enabled && (!active || canCancel || picked.length > 1);
        return cloneElement(child as ReactElement<OptionProps & OptionState>, {
          active,
          enabled: responds,
          label: label || formatter(option),
          onPress: responds ? () => tell?.(afterTap(option, active), value) : undefined,
        });
      })}
    </View>
  );
}

// The cast hides the props that the picker injects from the type callers see.
SegmentPicker.Item = Item as (props: OptionProps) => ReactNode;

const styles = StyleSheet.create({
  // Takes back the chips' margin above the first line and below the last.
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', marginVertical: -3 },
  chip: { flexShrink: 1, margin: 3, padding: 4, borderWidth: 0.5, borderColor: separator, borderRadius: 4 },
  text: { fontSize: 16, lineHeight: 22, color: darkText },
  textOnColor: { color: 'white' },
});
