/*
 * Draws a box whose state belongs to its owner: a press reports the opposite of `checked`, and the
 * tick changes only once the owner passes the new value back.
 */
import { cn } from './cn';
import { Check } from './icons';
import { Pressable, type PressableProps } from './Pressable';
import { SvgIcon } from './SvgIcon';

/**
 * `onPress` is left out because the remaining props are spread after the toggle and would replace
 * it.
 */
export interface CheckboxProps extends Omit<PressableProps, 'children' | 'onPress'> {
  checked: boolean;
  onCheckedChange?: (checked: boolean) => void;
}

export const Checkbox = ({ checked, onCheckedChange, disabled, className, ...props }: CheckboxProps) => (
  <Pressable
    role="checkbox"
    aria-checked={checked}
    disabled={disabled}
    hitSlop={12}
    onPress={() => onCheckedChange?.(!checked)}
    className={cn(
      'size-5 items-center justify-center rounded-sm border border-primary',
      checked && 'bg-primary',
      disabled && 'opacity-50',
      className,
    )}
    {...props}
  >
    {checked && <SvgIcon as={Check} strokeWidth={3} className="size-4 text-primary-foreground" />}
  </Pressable>
);

export default Checkbox;
