import { TASK_CANCEL } from '@redux-saga/symbols';
import { replaceEqualDeep } from '@tanstack/react-query';
import { createFormControl, get, set, type FieldError, type FieldErrors, type FieldValues } from 'react-hook-form';

import { UserAccessibleError } from '~/core/errors/userAccessible';

import { editsBetween } from './edits';
import {
  FORM_ERROR,
  SERVER_MESSAGE,
  type RowCheck,
  type FormInstance,
  type FormOptions,
  type FormState,
  type FormSubscription,
  type Messages,
} from './FormInstance';
import { createRepeatQuestion } from './repeats';
import { copy, setIn, toPath } from './values';

function* flatten(messages: Messages[string], path = ''): Generator<[string, string]> {
  if (typeof messages === 'string') yield [path, messages];
  else for (const [key, inner] of Object.entries(messages ?? {})) yield* flatten(inner, path ? `${path}.${key}` : toPath(key));
}

const RULE = 'rule';

/** Which part of the state a subscription to another one follows. */
const sources: Partial<Record<keyof FormState, keyof FormState>> = {
  pristine: 'dirty',
  errors: 'values',
  hasValidationErrors: 'values',
};
const allParts: FormSubscription = { values: true, initialValues: true, dirty: true, submitting: true, errors: true };

export function createForm<Values extends object = FieldValues>(options: FormOptions<Values> = {}): FormInstance<Values> {
  const rows = new Set<{ path: string; check: RowCheck; reveal?: () => void; label?: string }>();
  const listeners = new Set<() => void>();
  const errorListeners = new Set<() => void>();
  const coming = new Set<Promise<unknown>>();
  /** What the screen has filled in by itself. */
  const filled = new Map<string, unknown>();
  let initialValues = options.initialValues ?? {};
  let values = initialValues as Values;
  let dirty = false;
  let submitting = false;
  let state: FormState<Values> | undefined;
  let starts = 0;
  /** Where the edits that are on their way began. */
  let sent: { from: Partial<Values>; start: number } | undefined;
  let batches = 0;
  let isNews = false;
  let isFilling = false;
  const repeats = createRepeatQuestion();

  const announce = () => {
    state = undefined;
    isNews = batches > 0;
    if (!isNews) for (const listener of listeners) listener();
  };

  const findErrors = () => {
    const errors: FieldErrors = {};
    const add = (path: string, message?: string) => {
      if (message && !get(errors, path)) set(errors, path, { type: RULE, message } satisfies FieldError);
    };
    for (const { path, check } of rows) add(path, check(get(values, path), values));
    for (const [path, message] of flatten(options.validate?.(values))) add(path, message);
    return errors;
  };

  const store = createFormControl<FieldValues>({
    defaultValues: initialValues,
    // A row tells of its fault once the user has been there.
    mode: 'onTouched',
    resolver: () => {
      const errors = findErrors();
      return Object.keys(errors).length > 0 ? { values: {}, errors } : { values, errors: {} };
    },
  });

  /** A change in one row can put another one right, or wrong. */
  const revise = (changed?: string) => {
    const errors = findErrors();
    for (const { path } of [...rows, { path: FORM_ERROR }]) {
      const { error: shown, isTouched } = store.getFieldState(path);
      const error: FieldError | undefined = get(errors, path);
      // What a server said of a value stands until that value changes.
      const stands = shown && (shown.message === error?.message || (shown.type !== RULE && path !== changed));
      if (stands || (!shown && !(error && isTouched))) continue;
      if (error) store.setError(path, error);
      else store.clearErrors(path);
    }
  };

  store.subscribe({
    formState: { isDirty: true, dirtyFields: true, defaultValues: true },
    callback: ({ dirtyFields = {}, defaultValues }) => {
      // An absent value that a row has asked for would make `isDirty` true.
      dirty = Object.keys(dirtyFields).length > 0;
      initialValues = defaultValues as Partial<Values>;
      announce();
    },
  });

  const take = (newer: Values, changed?: string) => {
    if (newer === values) return;
    values = newer;
    announce();
    revise(changed);
  };
  const readBack = () => take(replaceEqualDeep(values, copy(store.getValues()) as Values));
  let isOwnChange = false;
  const tell = (work: () => void) => {
    isOwnChange = true;
    try {
      work();
    } finally {
      isOwnChange = false;
    }
  };
  // Its field arrays and controllers write past this form. A public subscription to values would copy them all on every key.
  store.control._subjects.state.subscribe({
    next: event => {
      if (!isOwnChange && ('values' in event || event.type === 'change')) readBack();
    },
  });

  async function follow(work: PromiseLike<unknown>) {
    const before = initialValues;
    const start = starts;
    const giveBack = () => {
      if (start === starts) store.resetDefaultValues(before);
    };
    submitting = true;
    sent = { from: before, start };
    // What is typed from now on has not been sent.
    store.resetDefaultValues(values);
    try {
      const result = await work;
      if (result === TASK_CANCEL) giveBack();
      return result;
    } catch (error) {
      giveBack();
      throw error;
    } finally {
      submitting = false;
      sent = undefined;
      announce();
    }
  }

  async function sendWhole(send: () => unknown) {
    await form.whenWhole();
    store.resetDefaultValues(values);
    return send();
  }

  const form: FormInstance<Values> = {
    store,
    getState: () =>
      (state ??= {
        values,
        initialValues,
        dirty,
        pristine: !dirty && coming.size === 0,
        submitting,
        get errors() {
          return findErrors();
        },
        get hasValidationErrors() {
          return Object.keys(findErrors()).length > 0;
        },
      }),
    subscribe(listener, subscription = allParts) {
      const asked = (Object.keys(subscription) as (keyof FormState)[]).filter(part => subscription[part]);
      const parts = asked.map(part => sources[part] ?? part);
      let seen = form.getState();
      const hear = () => {
        const before = seen;
        seen = form.getState();
        if (parts.some(part => seen[part] !== before[part])) listener(seen);
      };
      const hearOfRow = () => listener((seen = form.getState()));
      listeners.add(hear);
      if (subscription.errors || subscription.hasValidationErrors) errorListeners.add(hearOfRow);
      listener(seen);
      return () => {
        listeners.delete(hear);
        errorListeners.delete(hearOfRow);
      };
    },
    change(name, value) {
      const path = toPath(name);
      if (get(values, path) === value) return;
      if (isFilling) filled.set(path, value);
      form.batch(() => {
        tell(() => store.setValue(path, value, { shouldDirty: true }));
        take(setIn(values, path, value), path);
      });
    },
    fill(given) {
      isFilling = true;
      try {
        form.batch(() => Object.entries(given).forEach(([name, value]) => form.change(name, value)));
      } finally {
        isFilling = false;
      }
    },
    edits() {
      let before = sent?.start === starts ? sent.from : initialValues;
      for (const [path, value] of filled) if (get(values, path) === value) before = setIn(before, path, value);
      const labelOf = (at: string) => [...rows].find(({ path, label }) => label && path === at)?.label;
      return [...editsBetween(before, values)].map(edit => ({ ...edit, label: labelOf(edit.at) }));
    },
    hasEdits: () => coming.size > 0 || ((dirty || submitting) && form.edits().length > 0),
    letGo() {
      for (const { at, to } of form.edits()) filled.set(at, to);
    },
    openOutcome: repeats.last,
    doubt: repeats.doubt,
    batch(work) {
      batches++;
      try {
        work();
      } finally {
        batches--;
        if (isNews) announce();
      }
    },
    submit: () => form.submitBy(sent => options.onSubmit?.(sent, form)),
    submitBy(handler, { unchecked } = {}) {
      const send = () => repeats.send(() => handler(values));
      if (submitting) return undefined;
      if (!unchecked && form.getState().hasValidationErrors) {
        void store.trigger(undefined, { shouldTouch: true });
        return undefined;
      }
      if (Object.keys(store.getErrors()).length > 0) store.clearErrors();
      let outcome: unknown;
      try {
        outcome = coming.size > 0 ? sendWhole(send) : send();
      } catch (error) {
        outcome = Promise.reject(error);
      }
      const isPending = typeof outcome === 'object' && outcome !== null && 'then' in outcome;
      return isPending ? follow(outcome as PromiseLike<unknown>) : undefined;
    },
    reset(start = initialValues) {
      starts++;
      form.batch(() => {
        tell(() => store.reset(start, { keepFieldsRef: true }));
        readBack();
      });
    },
    load(newer) {
      starts++;
      form.batch(() => {
        tell(() => store.reset(newer, { keepDirtyValues: true, keepDirty: true, keepTouched: true, keepErrors: true }));
        store.resetDefaultValues(newer);
        readBack();
      });
    },
    preset(name, value) {
      const path = toPath(name);
      form.batch(() => {
        tell(() => store.setValue(path, value));
        take(setIn(values, path, value));
        store.resetDefaultValues(setIn(initialValues, path, value));
      });
    },
    setMessages(messages) {
      for (const [path, message] of flatten(messages)) {
        // Only a row that has been touched shows its mark.
        tell(() => store.setValue(path, get(values, path), { shouldTouch: true }));
        store.setError(path, { type: SERVER_MESSAGE, message });
      }
    },
    hold(work) {
      coming.add(work);
      announce();
      void Promise.allSettled([work]).then(() => {
        coming.delete(work);
        announce();
      });
    },
    async whenWhole() {
      try {
        // More may be picked during the wait.
        while (coming.size > 0) await Promise.all(coming);
      } catch (cause) {
        throw new UserAccessibleError('有附件未能上传，请检查后重试', { cause });
      }
    },
    revealError() {
      const errors = findErrors();
      [...rows].find(({ path }) => get(errors, path))?.reveal?.();
    },
    addRow(name, check, reveal, label) {
      // The same field may stand in several rows.
      const row = { path: toPath(name), check, reveal, label };
      // A row brings its fault along, and takes it away, while no value changes.
      const announceRow = () => {
        state = undefined;
        if (errorListeners.size > 0 && check(get(values, row.path), values)) for (const listener of errorListeners) listener();
      };
      rows.add(row);
      announceRow();
      return () => {
        rows.delete(row);
        announceRow();
      };
    },
  };
  return form;
}
