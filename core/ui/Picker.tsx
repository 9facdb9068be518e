import { createContext, use, useMemo, type ReactNode } from 'react';

import { carryContext } from '~/core/state/Overlay';
import { useValueProp } from '~/core/state/useValueProp';

import { cn } from './cn';
import { composeEventHandlers } from './composeEventHandlers';
import { Pressable, type PressableProps } from './Pressable';
import { styledView } from './styled';
import { Text } from './Text';
import { splitTextWrapping, wrapChildrenInText, type TextWrapping } from './wrapChildrenInText';

interface PickerState {
  /** The empty text: nothing is picked. */
  value: string;
  onValuePicked: (value: string) => void;
}

const PickerContext = carryContext(createContext<PickerState | undefined>(undefined));

export interface PickerProps {
  value?: string;
  onValueChange?: (value: string) => void;
  children?: ReactNode;
}

/** A plain list of choices of which one at most is picked, for use inside a sheet. */
export function Picker({ value: given, onValueChange, children }: PickerProps) {
  const [value, onValuePicked] = useValueProp(given, '', onValueChange);
  return <PickerContext value={useMemo(() => ({ value, onValuePicked }), [value, onValuePicked])}>{children}</PickerContext>;
}

export const PickerView = styledView('flex-col');

export type PickerItemProps = Omit<PressableProps, 'children'> & TextWrapping & { value: string; children?: ReactNode };

export function PickerItem(all: PickerItemProps) {
  const [text, { value, className, onPress, ...props }] = splitTextWrapping(all);
  const picker = use(PickerContext);
  if (!picker) throw new Error('PickerItem must be used within Picker');
  const picked = value !== '' && picker.value === value;
  return (
    <Pressable
      role="option"
      aria-selected={picked}
      className={cn('flex-row items-center gap-2 p-3', picked ? 'bg-primary/10' : 'active:bg-accent', className)}
      onPress={composeEventHandlers(onPress, () => picker.onValuePicked(value))}
      {...props}
    >
      {wrapChildrenInText(Text, text, picked ? { className: 'text-primary' } : undefined)}
    </Pressable>
  );
}

export { Picker as Root, PickerView as View, PickerItem as Item };
