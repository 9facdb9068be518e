import { z } from 'zod';

import { Label, OptionalFigure, OptionalText } from '~/core/api/replyParts';

/** Figures over their labels: days or months. */
export const Series = z.object({ name: OptionalText, xaxis: z.array(Label).nullish(), yaxis: z.array(OptionalFigure).nullish() });
export type Series = z.infer<typeof Series>;
