import { isPlainObject } from 'es-toolkit';

/** Parameters as a query string takes them: all as text. Absent members are left out, and so are records and lists of them, which have none. */
export const normalizeSearchParams = (params: object): Record<string, string> =>
  Object.fromEntries(
    Object.entries(params)
      .filter(([, value]) => value != null && ![value].flat().some(isPlainObject))
      .map(([name, value]) => [name, String(value)]),
  );
