/*
 * Defines the request for a run of one unit's reports and the shape of its rows. The Report type
 * is inferred from the schema, so the two can't drift apart.
 */
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listOf } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { result } from '~/core/api/takes';

const Report = z.object({ reportName: Label, timeCycle: Label, url: Label });
export type Report = z.infer<typeof Report>;

/** `start` counts rows here, not pages. */
export const getReports = endpoint({
  ...restRow<{ start: number; limit: number; dwbm: string }>('/QVZ/ENBuild/report'),
  take: result('1', listOf(Report)),
});
