import { createContext, use, useMemo, useState, type ReactNode } from 'react';
import { View, type ViewProps } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';

import { cn } from './cn';
import { ChevronDown, ChevronUp } from './icons';
import { Pressable } from './Pressable';
import { styledView } from './styled';
import { SvgIcon } from './SvgIcon';

const AccordionContext = createContext<{ open?: string; setOpen?: (value?: string) => void }>({});
const ItemContext = createContext('');

/** Items of which one at most is open; a touch on the open one closes it. */
export function Accordion({ defaultValue, ...props }: ViewProps & { defaultValue?: string }) {
  const [open, setOpen] = useState(defaultValue);
  useSceneChange(open);
  return (
    <AccordionContext value={useMemo(() => ({ open, setOpen }), [open])}>
      <View {...props} />
    </AccordionContext>
  );
}

export const AccordionItem = ({ value, last, className, ...props }: ViewProps & { value: string; last?: boolean }) => (
  <ItemContext value={value}>
    <View className={cn(!last && 'border-b border-border', className)} {...props} />
  </ItemContext>
);

function useItem() {
  const [{ open, setOpen }, value] = [use(AccordionContext), use(ItemContext)];
  const isOpen = open === value;
  return { isOpen, toggle: () => setOpen?.(isOpen ? undefined : value) };
}

export function AccordionTrigger({ children }: { children?: ReactNode }) {
  const { isOpen, toggle } = useItem();
  return (
    <Pressable aria-expanded={isOpen} className="flex-row items-center gap-2 py-3 active:opacity-50" onPress={toggle}>
      {children}
      <SvgIcon as={isOpen ? ChevronUp : ChevronDown} className="size-4 text-label" />
    </Pressable>
  );
}

export const AccordionContent = ({ className, ...props }: ViewProps) =>
  useItem().isOpen && <View className={cn('pb-3', className)} {...props} />;

export const AccordionDivider = styledView('mb-3 h-px bg-border');
