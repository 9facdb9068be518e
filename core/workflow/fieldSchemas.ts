import { isNotNil } from 'es-toolkit';
import { z, type ZodType } from 'zod';

// The services write the fields of their records as they please; none of them may fail a whole page.

export const text = z.union([z.string(), z.number().transform(String), z.boolean().transform(String)]).nullish();

/** A number, or its text. */
export const figure = z.union([z.number(), z.string()]).nullish();

/** A list within a record. No list stays none, and a null among its entries is nothing. */
export const entriesOf = <T>(entry: ZodType<T>) =>
  z
    .array(entry.nullable())
    .transform(entries => entries.filter(isNotNil))
    .nullish();

/** Of attachments. A single one may come bare. */
export const addresses = entriesOf(z.string()).or(z.string().transform(one => (one ? [one] : [])));
