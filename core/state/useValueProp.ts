import { useControllableState } from '@rn-primitives/hooks';

/**
 * A value that the caller holds when it passes one (the empty text counts), and the control itself otherwise.
 * `onChange` hears only of values that differ.
 */
export function useValueProp<T>(value: T | undefined, initial: T, onChange?: (value: T) => void) {
  return useControllableState<T>({ prop: value, defaultProp: initial, onChange }) as readonly [T, (value: T | ((current: T) => T)) => void];
}
