import { createContext, use } from 'react';

import type { AnyModule } from '~/services/registry/serviceModule';

import type { Visit } from './createRecorder';
import type { ScreenState } from './createVisits';

/** Records which functions users open, and for how long. */
export interface Stat {
  record(visit: Visit): () => void;
  /** Closes what is open and sends everything at once. */
  flush(): void;
  /** Says which module is about to open, for a screen that no module names. */
  hintTargetModule(module: AnyModule): void;
  onNavigationStateChange(state: ScreenState): void;
}

export const StatContext = createContext<Stat | undefined>(undefined);

export function useStat(): Stat {
  const stat = use(StatContext);
  if (!stat) throw new Error('No stat');
  return stat;
}
