import { createContext, use, useId, useMemo, type ReactNode } from 'react';
import { View, type ViewProps } from 'react-native';

import { useValueProp } from '~/core/state/useValueProp';

import { composeEventHandlers } from './composeEventHandlers';
import { Pressable, type PressableProps } from './Pressable';

interface TabsState {
  baseId: string;
  value: string;
  onValueChange: (value: string) => void;
  orientation?: string;
}

const TabsContext = createContext<TabsState | undefined>(undefined);

export function useTabs(value: string) {
  const tabs = use(TabsContext);
  if (!tabs) throw new Error('Tab parts must be used within Tabs');
  const active = tabs.value === value;
  return {
    ...tabs,
    active,
    state: active ? 'active' : 'inactive',
    triggerId: `${tabs.baseId}-trigger-${value}`,
    contentId: `${tabs.baseId}-content-${value}`,
  };
}

export interface TabsProps extends ViewProps {
  value?: string;
  defaultValue?: string;
  onValueChange?: (value: string) => void;
  orientation?: 'horizontal' | 'vertical';
}

/** Triggers and the panels that belong to them, one value active at a time. */
export function Tabs({ value: given, defaultValue = '', onValueChange: onChange, orientation, ...props }: TabsProps) {
  const baseId = useId();
  const [value, onValueChange] = useValueProp(given, defaultValue, onChange);
  const state = useMemo(() => ({ baseId, value, onValueChange, orientation }), [baseId, value, onValueChange, orientation]);
  return (
    <TabsContext value={state}>
      <View {...props} />
    </TabsContext>
  );
}

export const TabsList = (props: ViewProps) => <View role="tablist" {...props} />;

export interface TabsTriggerProps extends PressableProps {
  value: string;
}

export function TabsTrigger({ value, disabled = false, onPress, ...props }: TabsTriggerProps) {
  const { active, state, triggerId, onValueChange } = useTabs(value);
  return (
    <Pressable
      role="tab"
      id={triggerId}
      aria-selected={active}
      disabled={disabled}
      onPress={composeEventHandlers(onPress, () => onValueChange(value))}
      {...{ 'data-state': state, 'data-disabled': disabled ? '' : undefined }}
      {...props}
    />
  );
}

export interface TabsContentProps extends ViewProps {
  value: string;
  /** Keeps the panel while it is not the active one. */
  forceMount?: boolean;
  children?: ReactNode;
}

export function TabsContent({ value, forceMount, ...props }: TabsContentProps) {
  const { active, state, orientation, triggerId, contentId } = useTabs(value);
  if (!active && !forceMount) return null;
  return (
    <View
      role="tabpanel"
      {...{ 'data-state': state, 'data-orientation': orientation }}
      id={contentId}
      aria-labelledby={triggerId}
      {...props}
    />
  );
}

export { Tabs as Root, TabsList as List, TabsTrigger as Trigger, TabsContent as Content };
