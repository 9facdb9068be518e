/** A copy without the entries that are null or undefined. */
export const nonNullableObject = <Fields extends object>(object: Fields) =>
  Object.fromEntries(Object.entries(object).filter(([, value]) => value != null)) as { [Name in keyof Fields]?: NonNullable<Fields[Name]> };
