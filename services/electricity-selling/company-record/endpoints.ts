import { z } from 'zod';

import { fields } from '~/core/api/replyParts';
import { entriesOf, figure, text } from '~/core/workflow/fieldSchemas';

import type { PageArgs } from '../parts/pagesOf';
import { sellingList, sellingQuery, sellingSave } from '../sellingCall';
import type { Region } from '../state/endpoints';

const RecordSummary = z.looseObject(fields(text, 'uuid', 'companyName', 'address', 'recordStatus', 'recordStatusName'));
export type RecordSummary = z.infer<typeof RecordSummary>;

const FlowMessage = z.looseObject({
  ...fields(text, 'uuid', 'operatorName', 'operateTime', 'objectName', 'moduleType', 'moduleUuid'),
  ...fields(text, 'lastNodeStatusCode', 'lastNodeStatusName', 'nextNodeStatusCode', 'nextNodeStatusName'),
});
export type FlowMessage = z.infer<typeof FlowMessage>;

const RecordBaseInfo = RecordSummary.extend({
  ...fields(text, 'companyNo', 'province', 'city', 'area', 'contactName', 'contactPhone', 'yyzzUrl'),
  ...fields(text, 'sqrNo', 'sqrName', 'sqrPhone', 'recordStartDate', 'recordEndDate'),
  isConcern: z.unknown().optional(),
  flowMessageList: entriesOf(FlowMessage),
  contractBaseInfoList: z.array(z.unknown()).nullish(),
});
export type RecordBaseInfo = z.infer<typeof RecordBaseInfo>;

const summaries = entriesOf(RecordSummary);
const MyRecordData = z.object({
  recordCountXz: figure,
  recordCountBaz: figure,
  recordCountGd: figure,
  recordCountLq: figure,
  recordCountYq: figure,
  companyRecordList: summaries,
  companyRecordXzList: summaries,
  companyRecordBazList: summaries,
  companyRecordGdList: summaries,
  companyRecordLqList: summaries,
  companyRecordYqList: summaries,
});

type RecordFilter = { companyName?: string } & Partial<Record<'province' | 'city' | 'area', Region['code']>>;

type Uuid = Pick<RecordSummary, 'uuid'>;

/** Without an id, the record of the user's own company. */
export const getRecord = sellingQuery<Uuid, RecordBaseInfo | null>('QueryRecordBaseInfoData', RecordBaseInfo.nullable().default(null));
export const getMyRecords = sellingQuery<object, z.infer<typeof MyRecordData>>('QueryMyRecordData', MyRecordData);
export const listRecords = sellingList<PageArgs & RecordFilter, RecordSummary>('QueryRecordBaseInfoList', RecordSummary);
export const listFollowedRecords = sellingList<PageArgs & { recordStatus?: string }, RecordSummary>(
  'QueryRecordConcernList',
  RecordSummary,
);
export const listFlowMessages = sellingList<PageArgs, FlowMessage>('QueryFlowMessageList', FlowMessage);

export const RecordSaveType = { add: '10', file: '20', startSigning: '40' } as const;
export const saveRecord = sellingSave<RecordBaseInfo>('SaveRecordBaseInfoData');
export const saveRecordConcern = sellingSave<
  Pick<RecordBaseInfo, 'companyName' | 'companyNo'> & { recordUuid: Uuid['uuid']; saveType: string }
>('SaveRecordConcernData');
export const deleteRecord = sellingSave<Uuid>('DeleteRecordBaseInfoData');
