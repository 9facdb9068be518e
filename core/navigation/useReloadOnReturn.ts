import { useFunc } from '~/core/tools/reactHooks';

import { useResumeEffect } from './navigation';
import { lateWorkListeners } from './useUntilLeft';

/** Reloads a list when the user comes back to it, and once more if a write that they did not wait for ends after that. */
export function useReloadOnReturn(reload: () => unknown) {
  const listener = useFunc(() => void reload());
  useResumeEffect(() => {
    listener();
    lateWorkListeners.add(listener);
    return () => void lateWorkListeners.delete(listener);
  });
}
