import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { restRow } from '~/core/api/restRows';
import { listUnlessRefused } from '~/core/api/takes';
import { text } from '~/core/workflow/fieldSchemas';

export const getOptimizeReports = endpoint({
  ...restRow<{ orgNo: string; orgType?: string | null; reportDate: string }>('/QVZ/pdops/QueryElecOptimizeReportPdf'),
  take: listUnlessRefused(z.object({ uuid: text, name: text, fileUrl: text })),
});
