import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { useFunc } from '~/core/tools/reactHooks';

import { useResumeEffect } from './useResumeEffect';
import { onLateWork } from './useUntilLeft';

/** Reloads a list when the user comes back to it, and once more if a write that they did not wait for ends after that. */
export function useReloadOnReturn(reload: () => unknown) {
  const listener = useFunc(() => void reload());
  useResumeEffect(listener);
  useFocusEffect(useCallback(() => onLateWork(listener), [listener]));
}
