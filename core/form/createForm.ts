import { TASK_CANCEL } from '@redux-saga/symbols';
import { replaceEqualDeep } from '@tanstack/react-query';
import { createFormControl, get, set, type FieldError, type FieldErrors, type FieldValues } from 'react-hook-form';

import { pathUpdate } from '~/core/store/path';

/** Stands for the form as a whole, or for a whole list, among the errors. */
export const FORM_ERROR = 'root';

export interface FormState<Values extends object = FieldValues> {
  /** Another object after every change, which keeps the parts that are still the same. */
  values: Values;
  initialValues: Partial<Values>;
  dirty: boolean;
  pristine: boolean;
  submitting: boolean;
  errors: FieldErrors;
  hasValidationErrors: boolean;
}

export type FormSubscription = Partial<Record<keyof FormState, boolean>>;

/** Messages by path, or in a tree like that of the values. */
export interface Messages {
  [name: string]: string | undefined | Messages | readonly (string | undefined | Messages)[];
}

type Check = (value: unknown, values: FieldValues) => string | undefined;

export interface FormOptions<Values extends object> {
  initialValues?: Partial<Values>;
  /** What no single row can tell. A row's own message comes first. */
  validate?: (values: Values) => Messages | undefined;
  /** A promise keeps the form submitting until it settles. */
  onSubmit?: (values: Values, form: FormInstance<Values>) => unknown;
}

/** A form that lives outside the components: header buttons and other screens work on it by path, `a.0.b` or `a[0].b`. */
export interface FormInstance<Values extends object = FieldValues> {
  getState(): FormState<Values>;
  /** Calls at once, and then whenever a part that is asked for has changed; any part by default. */
  subscribe(listener: (state: FormState<Values>) => void, subscription?: FormSubscription): () => void;
  change(name: string, value: unknown): void;
  /** Subscribers hear of all changes in `work` as one. */
  batch(work: () => void): void;
  /** The handler's promise. Nothing while another one is pending, or when errors keep the form from being sent. */
  submit(): Promise<unknown> | undefined;
  /** Starts anew, from other initial values if given. */
  reset(values?: Partial<Values>): void;
  /** Takes a newer record: what has been edited stays, the rest follows. */
  load(values: Partial<Values>): void;
  /** Sets a value that is no edit: the form does not count as changed by it. */
  preset(name: string, value: unknown): void;
  /** Adds a row that is on show, with what its value must pass. The result takes it away. */
  addRow(name: string, check: Check): () => void;
  /** The same form for the tools of react-hook-form. */
  store: ReturnType<typeof createFormControl<FieldValues>>;
}

export const toPath = (name: string) => name.replace(/\[(\d+)\]/g, '.$1');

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
const allParts: FormSubscription = { values: true, initialValues: true, dirty: true, submitting: true };

export function createForm<Values extends object = FieldValues>(options: FormOptions<Values> = {}): FormInstance<Values> {
  const rows = new Map<string, Check>();
  const listeners = new Set<() => void>();
  let initialValues = options.initialValues ?? {};
  let values = initialValues as Values;
  let dirty = false;
  let submitting = false;
  let state: FormState<Values> | undefined;
  let starts = 0;
  let batches = 0;
  let isNews = false;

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
    for (const [path, check] of rows) add(path, check(get(values, path), values));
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
  const revise = () => {
    const errors = findErrors();
    for (const path of [...rows.keys(), FORM_ERROR]) {
      const { error: shown, isTouched } = store.getFieldState(path);
      const error: FieldError | undefined = get(errors, path);
      if (shown ? shown.type !== RULE || shown.message === error?.message : !error || !isTouched) continue;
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
  store.watch(newest => {
    const before = values;
    values = replaceEqualDeep(before, newest as Values);
    if (values === before) return;
    announce();
    revise();
  });

  async function follow(work: PromiseLike<unknown>) {
    const before = initialValues;
    const start = starts;
    const giveBack = () => {
      if (start === starts) store.resetDefaultValues(before);
    };
    submitting = true;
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
      announce();
    }
  }

  const form: FormInstance<Values> = {
    store,
    getState: () =>
      (state ??= {
        values,
        initialValues,
        dirty,
        pristine: !dirty,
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
      listeners.add(hear);
      listener(seen);
      return () => void listeners.delete(hear);
    },
    change: (name, value) => store.setValue(toPath(name), value, { shouldDirty: true }),
    batch(work) {
      batches++;
      try {
        work();
      } finally {
        batches--;
        if (isNews) announce();
      }
    },
    submit() {
      if (submitting) return undefined;
      if (form.getState().hasValidationErrors) {
        void store.trigger(undefined, { shouldTouch: true });
        return undefined;
      }
      if (Object.keys(store.getErrors()).length > 0) store.clearErrors();
      let outcome: unknown;
      try {
        outcome = options.onSubmit?.(values, form);
      } catch (error) {
        outcome = Promise.reject(error);
      }
      const isPending = typeof outcome === 'object' && outcome !== null && 'then' in outcome;
      return isPending ? follow(outcome as PromiseLike<unknown>) : undefined;
    },
    reset(start = initialValues) {
      starts++;
      form.batch(() => store.reset(start, { keepFieldsRef: true }));
    },
    load(newer) {
      starts++;
      form.batch(() => {
        store.reset(newer, { keepDirtyValues: true, keepDirty: true, keepTouched: true, keepErrors: true });
        store.resetDefaultValues(newer);
      });
    },
    preset(name, value) {
      const path = toPath(name);
      form.batch(() => {
        store.setValue(path, value);
        store.resetDefaultValues(pathUpdate(initialValues, path, value));
      });
    },
    addRow(name, check) {
      const path = toPath(name);
      rows.set(path, check);
      return () => {
        if (rows.get(path) === check) rows.delete(path);
      };
    },
  };
  return form;
}
