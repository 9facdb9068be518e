import { z } from 'zod';

export const TextOrNumber = z.union([z.string(), z.number()]);

export const Id = TextOrNumber.transform(String);

/** The empty text is 0; a text that is no number fails the reply. */
export const Figure = TextOrNumber.transform(Number).pipe(z.number());

export const OptionalFigure = Figure.nullish();

/** What can't be read is null, and the reply still counts. */
export const LenientFigure = OptionalFigure.catch(null);

export const OptionalText = z.string().nullish();

/** Figures over their labels: days or months. */
export const Series = z.object({ name: OptionalText, xaxis: z.array(z.string()).nullish(), yaxis: z.array(OptionalFigure).nullish() });
export type Series = z.infer<typeof Series>;
