import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listIn, listOf } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { assertDataStatus, plain } from '~/core/api/takes';

const AnalysisReportRecord = z.object({
  reportNo: Label,
  reportName: Label,
  reportTime: Label,
  file: listOf(z.object({ name: Label, url: Label })),
});

export const getAnalysisReports = endpoint({
  ...restRow<{ method: 'search' }>('/QVZ/PelkPushReport'),
  take: reply => plain(listIn('result', AnalysisReportRecord))(assertDataStatus('1')(reply)),
});
