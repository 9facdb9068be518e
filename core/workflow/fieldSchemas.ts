import { z } from 'zod';

// The services write the fields of their records as they please; none of them may fail a whole page.

export const text = z.union([z.string(), z.number().transform(String), z.boolean().transform(String)]).nullish();

/** A number, or its text. */
export const figure = z.union([z.number(), z.string()]).nullish();

/** Of attachments. A single one may come bare. */
export const addresses = z
  .array(z.string())
  .or(z.string().transform(one => (one ? [one] : [])))
  .nullish();
