import { useIsFocused } from 'expo-router/react-navigation';
import type { ComponentType } from 'react';

import { useHasBeen } from '~/core/tools/reactHooks';

/** An area's home lies beneath every screen that a tile opens. There it draws and asks nothing, until the user goes back to it. */
export const onceShown = (Screen: ComponentType) =>
  function OnceShown() {
    const wasShown = useHasBeen(useIsFocused());
    return wasShown ? <Screen /> : null;
  };
