import { z } from 'zod';

import { OptionalFigure, OptionalText } from '~/core/api/replyParts';

/** Figures over their labels: days or months. */
export const Series = z.object({ name: OptionalText, xaxis: z.array(z.string()).nullish(), yaxis: z.array(OptionalFigure).nullish() });
export type Series = z.infer<typeof Series>;
