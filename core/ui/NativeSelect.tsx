/*
 * Builds a single-choice select from parts that share value, open flag and trigger ref through one
 * context. The trigger opens the list; an item sets the value and closes it, and a press on the
 * backdrop closes it without choosing. The chosen item sends its label through a portal into the
 * trigger, which is why closed options stay mounted but hidden. When SelectValue has children of
 * its own, that copy is not needed and the options mount only on opening.
 */
import { useComposedRefs } from '@rn-primitives/hooks';
import { Portal, PortalHost } from '@rn-primitives/portal';
import { createContext, use, useEffect, useId, useMemo, useRef, useState, type ReactNode, type RefObject } from 'react';
import { Text, View, type TextProps, type ViewProps } from 'react-native';

import { useLayer } from '~/core/device/back';
import { useSceneChange } from '~/core/device/secondTap';
import { Anchored, type AnchoredProps } from '~/core/state/Anchored';
import { carryContext, Overlay } from '~/core/state/Overlay';
import { useValueProp } from '~/core/state/useValueProp';

import { composeEventHandlers } from './composeEventHandlers';
import { Pressable, type PressableProps } from './Pressable';

interface SelectState {
  /** The empty text: nothing is chosen. */
  value: string;
  onValueChange: (value: string) => void;
  open: boolean;
  onOpenChange: (open: boolean) => void;
  disabled: boolean;
  /**
   * Reported by SelectValue and read by SelectPortal and SelectItemText: true means the trigger
   * needs no label from the options.
   */
  valueNodeHasChildren: boolean;
  onValueNodeHasChildrenChange: (hasChildren: boolean) => void;
  /** Where the chosen option draws its label a second time, inside the trigger. */
  valueHostName: string;
  trigger: RefObject<View | null>;
}

/**
 * Carried because the options are drawn in an Overlay and still read this state. The group and
 * item contexts are provided and read within the options, so they can be plain.
 */
const SelectContext = carryContext(createContext<SelectState | undefined>(undefined));
const GroupContext = createContext<string | undefined>(undefined);
const ItemContext = createContext<{ textId: string; isSelected: boolean } | undefined>(undefined);

function within<State>(state: State | undefined, part: string, whole: string): State {
  if (state === undefined) throw new Error(`${part} must be used within ${whole}`);
  return state;
}

export const useSelect = (part: string) => within(use(SelectContext), part, 'Select');

export interface SelectProps {
  value?: string;
  defaultValue?: string;
  onValueChange?: (value: string) => void;
  open?: boolean;
  defaultOpen?: boolean;
  onOpenChange?: (open: boolean) => void;
  disabled?: boolean;
  children?: ReactNode;
}

/** Choosing one of a few options from a list beside its trigger. Draws nothing itself. */
export function Select({ disabled = false, children, ...props }: SelectProps) {
  // Value and open flag can each come from the caller or, when undefined, start from a default:
  // nothing chosen, and closed.
  const [value, onValueChange] = useValueProp(props.value, props.defaultValue ?? '', props.onValueChange);
  const [open, onOpenChange] = useValueProp(props.open, props.defaultOpen ?? false, props.onOpenChange);
  const [valueNodeHasChildren, onValueNodeHasChildrenChange] = useState(false);
  // An id of its own for each Select keeps a chosen label from landing in another select's
  // trigger.
  const valueHostName = `${useId()}(selectValueHost)`;
  const trigger = useRef<View>(null);
  const state = useMemo(
    () => ({
      value,
      onValueChange,
      open,
      onOpenChange,
      disabled,
      valueNodeHasChildren,
      onValueNodeHasChildrenChange,
      valueHostName,
      trigger,
    }),
    [value, onValueChange, open, onOpenChange, disabled, valueNodeHasChildren, valueHostName],
  );
  return <SelectContext value={state}>{children}</SelectContext>;
}

export function SelectTrigger({ ref, disabled, onPress, ...props }: PressableProps) {
  // A press here only opens. Closing is left to the backdrop, the layer in SelectContent and the
  // items.
  const select = useSelect('SelectTrigger');
  return (
    <Pressable
      ref={useComposedRefs(ref, select.trigger)}
      role="combobox"
      aria-expanded={select.open}
      disabled={disabled || select.disabled}
      onPress={composeEventHandlers(onPress, () => select.onOpenChange(true))}
      {...props}
    />
  );
}

/** The placeholder, the chosen option's label, or the caller's children. */
export function SelectValue({ placeholder, children, ...props }: TextProps & { placeholder?: string }) {
  const { value, valueHostName, onValueNodeHasChildrenChange } = useSelect('SelectValue');
  // Only undefined counts as no children; null is taken as the caller's content and draws nothing.
  const hasChildren = children !== undefined;
  // Told in an effect, since a component must not set another's state while it renders. Until it
  // has run, the options count as needed for the label.
  useEffect(() => onValueNodeHasChildrenChange(hasChildren), [hasChildren, onValueNodeHasChildrenChange]);
  return <Text {...props}>{value ? hasChildren ? children : <PortalHost name={valueHostName} /> : placeholder}</Text>;
}

/** The options stay mounted while closed, unless the value part has children, so that the chosen one can give its label. */
export function SelectPortal({ children }: { children?: ReactNode }) {
  const { open, onOpenChange, valueNodeHasChildren } = useSelect('SelectPortal');
  // The overlay stays while the options are hidden, so it can't tell.
  useSceneChange(open);
  // Closed without children, the options are mounted but the backdrop is not, so nothing catches
  // touches. While open, the backdrop comes before the children and so lies beneath them.
  return (
    (open || !valueNodeHasChildren) && (
      <Overlay>
        {open && (
          <Pressable accessible={false} tabIndex={-1} style={{ position: 'absolute', inset: 0 }} onPress={() => onOpenChange(false)} />
        )}
        {children}
      </Overlay>
    )
  );
}

export type SelectContentProps = Omit<AnchoredProps, 'anchor'>;

export function SelectContent({ children, ...props }: SelectContentProps) {
  const { open, onOpenChange, trigger } = useSelect('SelectContent');
  // Stands before the branch on `open`, so the same hooks run whether the list is open or closed.
  useLayer(open, () => onOpenChange(false));
  // The open and closed branches have different root elements, so the options remount at each
  // change and keep no state of their own across it.
  if (open) {
    return (
      <Anchored anchor={trigger} {...props}>
        {children}
      </Anchored>
    );
  }
  // Renders the options out of sight, only so that the chosen one can send its label. The render
  // function gets 0 for both sizes here and must cope with that.
  return (
    <View aria-hidden pointerEvents="none" style={{ position: 'absolute', width: 0, height: 0, overflow: 'hidden' }}>
      {children({ anchorWidth: 0, height: 0 })}
    </View>
  );
}

export function SelectGroup(props: ViewProps) {
  // SelectLabel puts this id on its text, and the group names itself by it, so a group should hold
  // a single label.
  const id = useId();
  return (
    <GroupContext value={id}>
      <View role="group" aria-labelledby={id} {...props} />
    </GroupContext>
  );
}

export const SelectLabel = (props: TextProps) => <Text id={within(use(GroupContext), 'SelectLabel', 'SelectGroup')} {...props} />;

export interface SelectItemProps extends PressableProps {
  value: string;
}

export function SelectItem({ value, disabled, onPress, ...props }: SelectItemProps) {
  if (value === '') {
    throw new Error(
      'A <SelectItem /> must have a value prop that is not an empty string. This is because the Select value can be set to an empty string to clear the selection and show the placeholder.',
    );
  }
  const select = useSelect('SelectItem');
  const textId = useId();
  // Items sharing a value would all count as chosen and each send a label to the trigger, so
  // values need to differ within a select.
  const isSelected = select.value === value;
  // Choosing the option that is already chosen takes the same path, so it closes the list too.
  const choose = () => {
    select.onValueChange(value);
    select.onOpenChange(false);
  };
  return (
    <ItemContext value={useMemo(() => ({ textId, isSelected }), [textId, isSelected])}>
      <Pressable
        role="option"
        aria-labelledby={textId}
        aria-selected={isSelected}
        disabled={disabled}
        aria-disabled={disabled || undefined}
        onPress={composeEventHandlers(onPress, choose)}
        {...props}
      />
    </ItemContext>
  );
}

export function SelectItemText({ children, ...props }: TextProps) {
  const { valueHostName, valueNodeHasChildren } = useSelect('SelectItemText');
  // The portal is named by the item's own text id, so the old and the new choice do not clash when
  // the selection moves. Only the children travel, not the text props, so the copy takes the look
  // of SelectValue.
  const { textId, isSelected } = within(use(ItemContext), 'SelectItemText', 'SelectItem');
  return (
    <>
      <Text id={textId} {...props}>
        {children}
      </Text>
      {isSelected && !valueNodeHasChildren && (
        <Portal name={textId} hostName={valueHostName}>
          {children}
        </Portal>
      )}
    </>
  );
}

/** Drawn in the chosen option only. */
export const SelectItemIndicator = (props: ViewProps) =>
  within(use(ItemContext), 'SelectItemIndicator', 'SelectItem').isSelected && <View aria-hidden {...props} />;

/**
 * The short names suit a namespace import, as in `Select.Trigger`. `Portal` here is SelectPortal,
 * not the imported one that carries the label.
 */
export {
  Select as Root,
  SelectTrigger as Trigger,
  SelectValue as Value,
  SelectPortal as Portal,
  SelectContent as Content,
  SelectGroup as Group,
  SelectLabel as Label,
  SelectItem as Item,
  SelectItemText as ItemText,
  SelectItemIndicator as ItemIndicator,
};
