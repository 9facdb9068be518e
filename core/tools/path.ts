import { isRecord } from './isRecord';

/** One path of the given parts; absent ones are left out. */
export const pathUnion = (...parts: (string | number | undefined)[]) => parts.filter(part => part !== undefined).join('.');

export const pathGet = (state: unknown, path: string) =>
  path.split('.').reduce<unknown>((at, key) => (isRecord(at) && Object.hasOwn(at, key) ? at[key] : undefined), state);

const update = (state: unknown, [key, ...rest]: string[], change: (old: unknown) => unknown): unknown => {
  if (key === undefined) return change(state);
  const old = isRecord(state) && Object.hasOwn(state, key) ? state[key] : undefined;
  const value = update(old, rest, change);
  if (Array.isArray(state)) return Object.assign([...state], { [key]: value });
  return { ...(isRecord(state) ? state : undefined), [key]: value };
};

/** A copy of the state that differs only at the path; records missing on the way are made. */
export const pathUpdate = <State>(state: State, path: string, value: unknown) =>
  update(state, path.split('.'), typeof value === 'function' ? old => value(old) : () => value) as State;
