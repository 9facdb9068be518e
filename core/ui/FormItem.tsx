/*
 * Lays out one form row and ties its label, control, description and message together. FormItem
 * makes an id and a focus ref and passes both down by context; the parts derive matching element
 * ids from the one id, and FormControl puts these on its child along with the error and control
 * state. A press in the row reaches the control through the shared ref. The parts need a FormItem
 * above them, while the field context is optional: without it nothing counts as failed.
 */
import { Slot } from '@rn-primitives/slot';
import { createContext, use, useId, useMemo, useRef, type ReactElement, type ReactNode, type RefObject } from 'react';
import { Platform, View, type GestureResponderEvent, type TextProps } from 'react-native';

import { cn } from './cn';
import { composeEventHandlers } from './composeEventHandlers';
import { useFormControlContext } from './FormControlProvider';
import { useFormField } from './FormField';
import { Label } from './Label';
import { Pressable, type PressableProps } from './Pressable';
import { Text } from './Text';

/**
 * `focus` is optional because the child holding the ref may have no such method; a touch then does
 * nothing.
 */
interface Focusable {
  focus?: () => void;
}

interface FormItemState {
  id: string;
  focusable: RefObject<Focusable | null>;
}

const FormItemContext = createContext<FormItemState | undefined>(undefined);

/** The ids that tie a row's parts together, and the control that a touch anywhere in the row focuses. */
export function useFormItem() {
  const item = use(FormItemContext);
  if (!item) throw new Error('useFormItem should be used within <FormItem>');
  const { id, focusable } = item;
  // The label refers to the control and back purely by these names: an id of "a" gives
  // "a-form-item" and "a-form-label", with no registration between the parts.
  return {
    focusable,
    formItemId: `${id}-form-item`,
    formLabelId: `${id}-form-label`,
    formDescriptionId: `${id}-form-item-description`,
    formMessageId: `${id}-form-item-message`,
  };
}

export interface FormItemProps extends Omit<PressableProps, 'children'> {
  label?: ReactNode;
  /** The row opens something and shows that it is pressed. */
  pressable?: boolean;
  children?: ReactNode;
}

export function FormItem({ label, pressable, disabled, className, children, ...props }: FormItemProps) {
  const control = useFormControlContext();
  // The row's own `disabled` wins even when it is false; only undefined falls back to the context.
  const off = disabled ?? control.disabled ?? false;
  const idle = off || control.readOnly;
  const id = useId();
  const focusable = useRef<Focusable>(null);
  const item = useMemo(() => ({ id, focusable }), [id]);
  // Taken out of `rest` so that an idle row gets no press handlers through the spread.
  const { onPress, onPressIn, onPressOut, onLongPress, ...rest } = props;
  // Written in one event and read in a later one, so a ref serves without a render.
  const focusLater = useRef(false);
  const focus = () => focusable.current?.focus?.();
  return (
    <FormItemContext value={item}>
      <Pressable
        {...rest}
        // A row around a text input must not take its place for a screen reader or the tab key.
        role={pressable ? 'button' : undefined}
        accessible={pressable}
        focusable={pressable && !idle}
        disabled={off}
        {...(!idle && {
          onPressIn: (event: GestureResponderEvent) => {
            // Cleared at each press, so that a press given up halfway leaves nothing for the next.
            // On native it stays false and `onPress` does not focus a second time.
            focusLater.current = false;
            // A browser moves the focus to what was pressed once the press has begun.
            composeEventHandlers(onPressIn, Platform.OS === 'web' ? () => (focusLater.current = true) : focus)(event);
          },
          onPress: (event: GestureResponderEvent) => {
            onPress?.(event);
            if (focusLater.current) focus();
          },
          onPressOut,
          onLongPress,
        })}
        className={cn(
          'flex-row items-start gap-2 bg-background px-4 py-3',
          pressable && !idle ? 'active:bg-muted' : 'web:cursor-auto',
          className,
        )}
      >
        {typeof label === 'string' ? <FormLabel>{label}</FormLabel> : label}
        <View className="min-w-0 flex-1">{children}</View>
      </Pressable>
    </FormItemContext>
  );
}

export function FormLabel({ className, ...props }: TextProps) {
  const { formLabelId } = useFormItem();
  const failed = useFormField()?.fieldState.error;
  return (
    <Label
      id={formLabelId}
      numberOfLines={1}
      className={cn('w-[120px] font-normal text-label', failed && 'text-destructive', className)}
      {...props}
    />
  );
}

export interface FormControlProps {
  /** A touch anywhere in the row focuses the child. */
  focusable?: boolean;
  children: ReactElement;
  [handedOn: string]: unknown;
}

/** Gives its only child the row's ids and what the control context says. */
export function FormControl({ focusable, children, ...props }: FormControlProps) {
  const item = useFormItem();
  // Spread before the props given to FormControl, so a `readOnly` passed there replaces the one
  // from the context.
  const control = useFormControlContext();
  const failed = Boolean(useFormField()?.fieldState.error);
  return (
    <Slot
      ref={focusable ? item.focusable : undefined}
      id={item.formItemId}
      aria-labelledby={item.formLabelId}
      aria-describedby={failed ? `${item.formDescriptionId} ${item.formMessageId}` : item.formDescriptionId}
      aria-invalid={failed}
      {...control}
      {...props}
    >
      {children}
    </Slot>
  );
}

export function FormDescription({ className, ...props }: TextProps) {
  const { formDescriptionId } = useFormItem();
  return <Text id={formDescriptionId} className={cn('text-sm text-muted-foreground', className)} {...props} />;
}
