import { replaceEqualDeep } from '@tanstack/react-query';
import { useEffect, useLayoutEffect, useRef, useSyncExternalStore } from 'react';

import type { FormOptions } from '~/core/form/FormInstance';
import type { KeptFor } from '~/core/form/useKeptEdits';
import { useScreenForm } from '~/core/form/useScreenForm';
import { useConstant } from '~/core/tools/reactHooks';

import type { Follower } from './WorkflowKind';

interface RecordFormOptions<Values extends object>
  extends Omit<FormOptions<Values>, 'initialValues'>, Pick<KeptFor, 'isReady' | 'isLocked'> {
  values: Values;
  uuid?: string | null;
  /** The name under which its changes are kept; the `uuid` unless given. */
  keptFor?: string;
  step: string;
  followers?: readonly Follower<Values>[];
}

/** One form for a record's whole visit. It takes newer values as they come, and keeps what is typed until that is written. */
export function useRecordForm<Values extends object>({
  values,
  uuid,
  keptFor = uuid ?? '',
  step,
  followers,
  isReady,
  isLocked,
  ...handlers
}: RecordFormOptions<Values>) {
  const form = useScreenForm<Values>({
    ...handlers,
    initialValues: useConstant(() => values),
    keeps: { record: keptFor, isNew: !uuid || keptFor !== uuid, step, isReady, isLocked },
  });
  const isSending = useSyncExternalStore(form.subscribe, () => form.getState().submitting);
  const taken = useRef({ values, uuid, step });
  const isTaking = useRef(false);

  useLayoutEffect(() => {
    // As in `useScreenForm`: the write may yet fail.
    if (isSending) return;
    const before = taken.current;
    taken.current = { values: replaceEqualDeep(before.values, values), uuid, step };
    if (taken.current.values === before.values) return;
    isTaking.current = true;
    // Edits belong to one step of one record.
    if (step !== before.step || (before.uuid && uuid !== before.uuid)) form.reset(values);
    else form.load(values);
    isTaking.current = false;
  }, [form, isSending, values, uuid, step]);

  useEffect(() => {
    if (!followers) return undefined;
    let seen = form.getState().values;
    const follow = ({ values: edited }: { values: Values }) => {
      const before = seen;
      seen = edited;
      if (isTaking.current) return;
      for (const { of, changes } of followers) {
        if (of.every(name => edited[name] === before[name])) continue;
        for (const [name, value] of Object.entries(changes(edited, before) ?? {})) {
          // What has come together with it, as from an earlier visit, belongs to it.
          if (Reflect.get(edited, name) === Reflect.get(before, name)) form.change(name, value);
        }
      }
    };
    return form.subscribe(follow, { values: true });
  }, [form, followers]);

  return form;
}
