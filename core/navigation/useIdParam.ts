import { useHandedParam, useNavigationParam } from './navigation';

/** An id that goes back to the server as it came from there: a text, or a number. */
export function useIdParam(key: string): string | number | undefined {
  const text = useNavigationParam(key);
  return useHandedParam<number>(key) ?? text;
}
