import { z, type ZodType } from 'zod';

import { withRowCount } from './rowCount';

// Many services leave lists out, and send figures as numbers or as texts: one odd field never fails a whole reply.
// What decides success, and what is compared, is read strictly: a code is a `Label`, so that it is known in one form only.

export const TextOrNumber = z.union([z.string(), z.number()]);

/** A figure or a text that is shown as it came; absent for anything else. */
export const Shown = TextOrNumber.optional().catch(undefined);
export type Shown = z.infer<typeof Shown>;

/** An id that goes back to the server as it came. */
export const Id = TextOrNumber;
export type Id = z.infer<typeof Id>;

/** A text, or a number as its text. */
export const AsText = TextOrNumber.transform(String);

/** An id or a name, as a text; empty when there is none. */
export const Label = AsText.catch('');

/** A text, or a number as its text. */
export const OptionalText = AsText.nullish();

/** A text or none: with anything else the whole reply is wrong. */
export const StrictText = z.string().nullish();

/** Absent for anything but a text. */
export const LooseText = z.string().optional().catch(undefined);

/** A number, or its text as a number. The empty text is 0; a text that is no number fails the reply. */
export const AsNumber = TextOrNumber.transform(Number).pipe(z.number());

export const OptionalFigure = AsNumber.nullish();

/** What can't be read is null, and the reply still counts. */
export const LenientFigure = OptionalFigure.catch(null);

/** A list that must be there. An entry that can't be used is left out, and costs nobody the others; `rowCountOf` still counts it. */
export const rowsOf = <T>(entry: ZodType<T>) =>
  z.array(z.unknown()).transform(rows => {
    const usable = rows.flatMap(row => {
      const { success, data, error } = entry.safeParse(row);
      if (success) return [data];
      const [issue] = error.issues;
      console.warn(`An entry of a reply is left out: ${issue?.path.join('.')} ${issue?.message}`);
      return [];
    });
    return withRowCount(usable, rows.length);
  });

/** The same, and empty when the list is missing. */
export const listOf = <T>(entry: ZodType<T>) =>
  rowsOf(entry)
    .nullish()
    .transform(rows => rows ?? []);

/** The same where one entry that does not fit fails the whole reply. */
export const wholeListOf = <T>(entry: ZodType<T>) =>
  z
    .array(entry)
    .nullish()
    .transform(rows => rows ?? []);

/** The list under one field of a reply. */
export const listIn = <T>(field: string, entry: ZodType<T>) => z.object({ [field]: listOf(entry) }).transform(reply => reply[field] ?? []);

/** The same of a service whose refusals lack that field: there only null is an empty list. */
export const givenListIn = <T>(field: string, entry: ZodType<T>) =>
  z.object({ [field]: rowsOf(entry).nullable() }).transform(reply => reply[field] ?? []);

/** The shape of several fields of one kind, by their names. */
export const fields = <const Name extends string, Field>(field: Field, ...names: Name[]) =>
  Object.fromEntries(names.map(name => [name, field])) as Record<Name, Field>;
