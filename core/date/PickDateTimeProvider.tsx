import type { Dayjs } from 'dayjs';
import { NavigationContext } from 'expo-router/react-navigation';
import { createContext, use, useCallback, useState, type ContextType, type ReactNode } from 'react';

import { carryContext, Overlay } from '~/core/state/Overlay';

import type { PickDateType } from './dateParts';
import { DateSheet } from './DateSheet';

export interface PickDateRequest {
  /** A date unless given. */
  type?: PickDateType;
  /** Where the picker starts; now unless given. */
  value?: Dayjs | null;
  /** The earliest and the latest date that can be picked. */
  min?: Dayjs | null;
  max?: Dayjs | null;
  withSeconds?: boolean;
  /** Gets the start of what was picked: of the year, the day, the minute. Where nobody has turned a wheel, it gets `value` itself. */
  onPicked?: (value: Dayjs) => void;
}

interface Asked {
  request: PickDateRequest;
  screen: ContextType<typeof NavigationContext>;
}

const PickDateContext = carryContext(createContext<(asked: Asked) => void>(() => {}));

/** Opens the date and time picker that all screens share. */
export function usePickDate() {
  const open = use(PickDateContext);
  const screen = use(NavigationContext);
  return useCallback((request: PickDateRequest) => open({ request, screen }), [open, screen]);
}

export function PickDateTimeProvider({ children }: { children?: ReactNode }) {
  const [{ asked, count }, setState] = useState<{ asked?: Asked; count: number }>({ count: 0 });
  const open = useCallback((next?: Asked) => setState(before => ({ asked: next, count: before.count + 1 })), []);
  return (
    <PickDateContext value={open}>
      {children}
      {asked && (
        // The sheet goes with the screen that opened it.
        <NavigationContext value={asked.screen}>
          <Overlay>
            <DateSheet key={count} {...asked.request} onClosed={() => open()} />
          </Overlay>
        </NavigationContext>
      )}
    </PickDateContext>
  );
}
