import { createContext, use, useMemo, type ReactNode } from 'react';

import { carryContext } from '~/core/state/Overlay';

export interface ControlState {
  enabled?: boolean;
}

const ControlContext = createContext<ControlState>({});

/** Says of all controls below whether they can be used. */
export function ControlProvider({ enabled, children }: ControlState & { children?: ReactNode }) {
  const value = useMemo(() => ({ enabled }), [enabled]);
  return <ControlContext value={value}>{children}</ControlContext>;
}

export const useControlValue = <Key extends keyof ControlState>(key: Key, fallback: NonNullable<ControlState[Key]>) =>
  use(ControlContext)[key] ?? fallback;

/** True around a step that the user may read only. */
export const FormReadOnlyContext = carryContext(createContext(false));
