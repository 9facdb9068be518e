import { useEffect, useState } from 'react';

import { useNavigation } from '~/core/navigation/navigation';
import { useFunc } from '~/core/tools/reactHooks';

import type { WorkflowParams } from './WorkflowKind';

/**
 * Whether it is the user's turn. Whoever opened the screen has asked `isTurn`, and handed the answer over as `enabled`; once a colleague has
 * sent the record on, it is asked anew.
 */
export function useTurn(isTurn: ((uuid: string) => Promise<boolean>) | undefined, step: string, { uuid, enabled }: WorkflowParams) {
  const { setParams } = useNavigation();
  const [askedAt, setAskedAt] = useState(step);
  const isAsking = isTurn !== undefined && uuid !== undefined && enabled !== undefined && askedAt !== step;

  const ask = useFunc(async (isOver: () => boolean) => {
    const mayAct = await isTurn!(uuid!).catch(() => enabled);
    if (isOver()) return;
    setParams({ enabled: mayAct });
    setAskedAt(step);
  });
  useEffect(() => {
    if (!isAsking) return undefined;
    let isOver = false;
    void ask(() => isOver);
    return () => void (isOver = true);
  }, [isAsking, step, ask]);

  return !isAsking && enabled !== false;
}
