import { z, type ZodType } from 'zod';

// Many services leave lists out, and send figures as numbers or as texts: one odd field never fails a whole reply.

/** A figure or a text that is shown as it came; absent for anything else. */
export const Shown = z.union([z.number(), z.string()]).optional().catch(undefined);
export type Shown = z.infer<typeof Shown>;

/** An id that goes back to the server as it came. */
export const Id = z.union([z.string(), z.number()]);
export type Id = z.infer<typeof Id>;

/** An id or a name, as a text; empty when there is none. */
export const Label = z.union([z.string(), z.number()]).transform(String).catch('');

/** Empty when the list is missing. */
export const listOf = <T>(entry: ZodType<T>) =>
  z
    .array(entry)
    .nullish()
    .transform(list => list ?? []);

/** The list under one field of a reply. */
export const listIn = <T>(field: string, entry: ZodType<T>) => z.object({ [field]: listOf(entry) }).transform(reply => reply[field] ?? []);

/** The shape of several fields of one kind, by their names. */
export const fields = <const Name extends string, Field>(field: Field, ...names: Name[]) =>
  Object.fromEntries(names.map(name => [name, field])) as Record<Name, Field>;
