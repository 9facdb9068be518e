import type { FormInstance, FormState, FormSubscription } from './FormInstance';

/** Which part of the state a subscription to another one follows. */
const sources: Partial<Record<keyof FormState, keyof FormState>> = {
  errors: 'values',
  hasValidationErrors: 'values',
};
const allParts: FormSubscription = { values: true, initialValues: true, dirty: true, pristine: true, submitting: true, errors: true };

/** Keeps the state that `read` finds until the next news of it, and tells those who have asked for what has changed. */
export function createFormState<Values extends object>(read: () => FormState<Values>) {
  const listeners = new Set<() => void>();
  const errorListeners = new Set<() => void>();
  let state: FormState<Values> | undefined;
  let batches = 0;
  let isNews = false;

  const getState = () => (state ??= read());

  function announce() {
    state = undefined;
    isNews = batches > 0;
    if (!isNews) for (const listener of listeners) listener();
  }

  const follow: FormInstance['follow'] = listener => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };

  const subscribe: FormInstance<Values>['subscribe'] = (listener, subscription = allParts) => {
    const asked = (Object.keys(subscription) as (keyof FormState)[]).filter(part => subscription[part]);
    const parts = asked.map(part => sources[part] ?? part);
    let seen = getState();
    const hear = () => {
      const before = seen;
      seen = getState();
      if (parts.some(part => seen[part] !== before[part])) listener(seen);
    };
    const hearOfRow = () => listener((seen = getState()));
    const stop = follow(hear);
    if (subscription.errors || subscription.hasValidationErrors) errorListeners.add(hearOfRow);
    listener(seen);
    return () => {
      stop();
      errorListeners.delete(hearOfRow);
    };
  };

  return {
    getState,
    announce,
    follow,
    subscribe,
    /** A row brings its fault along, and takes it away, while no value changes. */
    announceRow(isWrong: () => boolean) {
      state = undefined;
      if (errorListeners.size > 0 && isWrong()) for (const listener of errorListeners) listener();
    },
    batch(work: () => void) {
      batches++;
      try {
        work();
      } finally {
        batches--;
        if (isNews) announce();
      }
    },
  };
}
