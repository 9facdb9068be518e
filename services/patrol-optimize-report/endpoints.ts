import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { listOf } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { result } from '~/core/api/takes';
import { text } from '~/core/workflow/fieldSchemas';

export const getPatrolReports = endpoint({
  ...restRow<{ month: string; subburo: string; start: number; limit: number }>('/QVZ/tour/queryTourTaskReportPdf'),
  take: result(0, listOf(z.object({ uuid: text, name: text, fileUrl: text }))),
});
