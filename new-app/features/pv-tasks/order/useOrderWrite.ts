import { useEffect, useRef, useState, useSyncExternalStore } from 'react';

import { getUserAccessibleErrorMessage } from '~/core/errors/userAccessible';
import type { FormInstance } from '~/core/form/FormInstance';
import { Messager } from '~/core/kit/Messager';

import type { Write } from './OrderKind';

/** The writes of one screen: one at a time, after the uploads that still run. `invalidate` is started after each. */
export function useOrderWrite<Values extends object>(form: FormInstance<Values>, uuid: string, invalidate?: (uuid: string) => unknown) {
  const isWriting = useSyncExternalStore(form.subscribe, () => form.getState().submitting);
  const [last, setLast] = useState<{ write: Write<Values>; failure?: string; isSent?: boolean }>();
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => void (isOpen.current = false);
  }, []);

  /** With `leave` it is a send: the form is checked first, and the screen is done afterwards. */
  async function run(write: Write<Values>, leave?: () => void) {
    const submission = form.submitBy(values => write.call(values, uuid), { unchecked: !leave });
    if (!submission) return;
    setLast({ write });
    try {
      await submission;
    } catch (error) {
      const failure = getUserAccessibleErrorMessage(error) ?? write.failure;
      if (write.toastsFailure || !isOpen.current) Messager.error(failure);
      setLast({ write, failure });
      return;
    }
    setLast({ write, isSent: Boolean(leave) });
    void invalidate?.(uuid);
    if (isOpen.current) leave?.();
    Messager.success(write.success);
  }

  return { run, running: isWriting ? last?.write : undefined, isOff: isWriting || Boolean(last?.isSent), failure: last?.failure };
}
