import { TASK_CANCEL } from '@redux-saga/symbols';
import { useRef } from 'react';

import { StackActions, useNavigation } from '~/core/navigation/navigation';
import { useClose } from '~/core/navigation/useClose';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';

import { resolve, type WorkflowKind, type WriteScene } from './WorkflowKind';
import { writeRecord } from './writeRecord';

type Adopt<Values> = (record: Values, reloads?: 'first' | 'behind') => Promise<void>;

/** A write from the screen, with all that follows it. Once the screen is left, nothing follows any more. */
export function useWrite<Values extends object, Params, Extras>(kind: WorkflowKind<Values, Params, Extras>, adopt: Adopt<Values>) {
  const { goBack, dispatch } = useNavigation();
  const untilLeft = useUntilLeft();
  const successor = useRef<Parameters<typeof StackActions.replace>[0]>(undefined);
  const close = useClose(() => (successor.current ? dispatch(StackActions.replace(successor.current)) : goBack()));

  return async (values: Values, scene: WriteScene<Values, Params, Extras>) => {
    const record = await untilLeft(writeRecord(kind, values, scene));
    if (typeof record !== 'object') return TASK_CANCEL;

    const written = { ...scene, record };
    successor.current = kind.closesTo?.(written);
    let closes = kind.closesAfter?.(written) ?? false;
    let isAdopted = false;
    // The screen must still be there to take the record's id.
    const closeSoon = () => {
      if (isAdopted) close();
      else closes = true;
    };
    kind.onWritten?.(written, { close: closeSoon });
    await untilLeft(adopt(record, closes ? undefined : resolve(kind.reloads, scene)));
    isAdopted = true;
    if (closes) close();
    return record;
  };
}
