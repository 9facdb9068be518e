import { useCallback, useEffect, useSyncExternalStore, type ReactNode } from 'react';

import { useValue } from '~/core/tools/reactHooks';

import type { FormInstance, FormState, FormSubscription } from './FormInstance';

interface Options<Values extends object> {
  /** Hears of every change from now on. */
  onChange?: (state: FormState<Values>) => void;
  /** The parts of the state to follow; all by default. */
  subscription?: FormSubscription;
}

type Watched<Values extends object> = Pick<FormInstance<Values>, 'getState' | 'subscribe'>;

/** The state of a form that is held outside the component's own tree, as by a header button. */
export function useFormStateExternal<Values extends object>(
  form: Watched<Values> | undefined,
  { onChange, subscription }: Options<Values> = {},
) {
  const parts = subscription && JSON.stringify(subscription);
  const follow = useCallback(
    (listener: (state: FormState<Values>) => void) =>
      form?.subscribe(listener, parts ? (JSON.parse(parts) as FormSubscription) : undefined) ?? (() => {}),
    [form, parts],
  );

  const latest = useValue(onChange);
  useEffect(() => {
    let isNews = false;
    const stop = follow(state => {
      if (isNews) latest.current?.(state);
    });
    isNews = true;
    return stop;
  }, [follow, latest]);

  return useSyncExternalStore(follow, () => form?.getState());
}

export interface FormSpyExternalProps<Values extends object, Rest> extends Options<Values> {
  form?: FormInstance<Values>;
  children?: ReactNode | ((props: Rest & { state?: FormState<Values>; form?: FormInstance<Values> }) => ReactNode);
}

const isPress = (given: unknown) => typeof given === 'object' && given !== null && 'stopPropagation' in given;

/** Draws its children from the state of a form held elsewhere, or only listens when there is an `onChange`. */
export function FormSpyExternal<Values extends object, Rest extends object>({
  form,
  onChange,
  subscription,
  children,
  ...rest
}: FormSpyExternalProps<Values, Rest> & Rest) {
  const state = useFormStateExternal(form, { onChange, subscription });
  if (onChange) return null;
  if (typeof children !== 'function') return children;
  // As a button's press handler, `reset` is given the press.
  const handle = form && { ...form, reset: (given?: Partial<Values>) => form.reset(isPress(given) ? undefined : given) };
  return children({ ...(rest as unknown as Rest), state, form: handle });
}
