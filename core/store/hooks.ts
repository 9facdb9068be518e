import { useEffect, useRef, useState } from 'react';
import { shallowEqual, useDispatch, useSelector, useStore } from 'react-redux';

import { objectIs } from '~/core/tools/basics';

import type { AppDispatch, AppStore, RootState } from './AppStore';

export const useAppStore = useStore.withTypes<AppStore>();
export const useAppDispatch = useDispatch.withTypes<AppDispatch>();
export const useAppSelector = useSelector.withTypes<RootState>();

/** For a selector that gathers several values: draws again only when one of them changes. */
export const useAppShallowEqualSelector = <T>(selector: (state: RootState) => T) => useAppSelector(selector, shallowEqual);
export const useShallowEqualSelector = useAppShallowEqualSelector;

interface ReactionOptions<T> {
  /** React to the value at mount too. */
  fireImmediately?: boolean;
  equality?: (one: T, other: T) => boolean;
}

/**
 * Runs the reaction when the selected value changes, without drawing the component again.
 * What it returns is called before the next run, after a render and at the end.
 */
export function useReaction<T>(
  selector: (state: RootState) => T,
  reaction: (value: T) => void | (() => void),
  { fireImmediately = false, equality = objectIs }: ReactionOptions<T> = {},
) {
  const store = useAppStore();
  const [first] = useState(() => selector(store.getState()));
  const last = useRef(first);
  const reacted = useRef(false);
  const dispose = useRef<void | (() => void)>(undefined);

  const drop = () => {
    dispose.current?.();
    dispose.current = undefined;
  };
  useEffect(() => drop);

  useEffect(() => {
    const react = () => {
      dispose.current?.();
      dispose.current = reaction(last.current);
      reacted.current = true;
    };
    const check = () => {
      const value = selector(store.getState());
      if (equality(value, last.current)) return;
      last.current = value;
      react();
    };
    if (fireImmediately && !reacted.current) react();
    check();
    return store.subscribe(check);
  }, [store, selector, reaction, equality, fireImmediately]);
}
