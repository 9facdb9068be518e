/** Parameters as a query string takes them: absent members dropped, all others as text. */
export const normalizeSearchParams = (params: object): Record<string, string> =>
  Object.fromEntries(
    Object.entries(params)
      .filter(([, value]) => value != null)
      .map(([name, value]) => [name, String(value)]),
  );
