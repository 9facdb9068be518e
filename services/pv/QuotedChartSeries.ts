import { attempt } from 'es-toolkit';
import { z, type ZodType } from 'zod';

import { Label, Shown } from '~/core/api/replyParts';

/** A list in a text, with single quotes for double ones. It is read as JSON and never evaluated, so a quote in a label fails it. */
const quotedList = <T>(entry: ZodType<T>) =>
  z
    .string()
    .transform(text => attempt((): unknown => JSON.parse(text.replaceAll("'", '"')))[1])
    .pipe(z.array(entry));

export const QuotedChartSeries = z.object({ cat: quotedList(Label), data: quotedList(Shown) });
export type ChartSeries = z.infer<typeof QuotedChartSeries>;
