import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { restRow } from '~/core/api/restRows';
import { status } from '~/core/api/takes';
import { text } from '~/core/workflow/fieldSchemas';

const Reports = z.object({ result: z.array(z.object({ uuid: text, name: text, fileUrl: text })).nullish() });

export const getPatrolReports = endpoint({
  ...restRow<{ month: string; subburo: string; start: number; limit: number }>('/QVZ/tour/queryTourTaskReportPdf'),
  take: status(
    0,
    Reports.transform(({ result }) => result ?? []),
  ),
});
