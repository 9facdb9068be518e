import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { listOf } from '~/core/api/replyParts';
import { restRow, restRows } from '~/core/api/restRows';
import { result, status } from '~/core/api/takes';
import { CustomApiError } from '~/core/errors/errors';
import { asNoticeError, getErrorReason } from '~/core/errors/errorWording';
import { text } from '~/core/workflow/fieldSchemas';

/** Beside these it holds the readings of its type, which travel back as they came. */
const TrialInfo = z.looseObject({
  uuid: text,
  trialType: text,
  trialNo: text,
  trialName: text,
  trialDate: text,
  /** "1" is passed. */
  trialConclusion: text,
  address: text,
});
export type TrialInfo = z.infer<typeof TrialInfo>;

export const queryTrialInfo = endpoint({
  ...restRows.queryTestReportList,
  take: result(0, listOf(TrialInfo)),
  recover(error) {
    throw getErrorReason(error) ? error : asNoticeError('加载失败');
  },
});

/** The two calls of a type of report. One that the server won't give is null. */
export const callsOf = (trialType: string) => ({
  query: endpoint({
    ...restRow<{ uuid: string }>(`/QVZ/trial/queryTrial${trialType}`),
    take: result(
      0,
      TrialInfo.nullish().transform(report => report ?? null),
    ),
    recover(error) {
      if (error instanceof CustomApiError) return null;
      throw error;
    },
  }),
  save: endpoint({ ...restRow<{ bean: TrialInfo }>(`/QVZ/trial/saveTrial${trialType}`), writes: true, take: status(0, z.unknown()) }),
});
