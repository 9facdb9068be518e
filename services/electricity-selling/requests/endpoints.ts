import { z } from 'zod';

import { fields } from '~/core/api/replyParts';
import { addresses, figure, text } from '~/core/workflow/fieldSchemas';

import type { PageArgs } from '../parts/pagesOf';
import { sellingList, sellingSave } from '../sellingCall';

/** What a salesman asks for and staff audit: a delay, a transfer, a change of contract or a quote. Each kind has some of the fields. */
const SellingRequest = z.looseObject({
  ...fields(text, 'uuid', 'status', 'taskNo', 'companyNo', 'companyName', 'sqrNo', 'sqrName', 'sqDate'),
  ...fields(text, 'shStatus', 'shStatusName', 'shKhqr', 'shResult', 'shOpinion', 'shrNo', 'shrName', 'shDate'),
  ...fields(text, 'recordUuid', 'postponeReason', 'beforeSqrNo', 'beforeSqrName', 'transferReason', 'tbrNo', 'tbrName'),
  ...fields(text, 'contractUuid', 'contractNo', 'sqTime', 'sqReason', 'htfjUrl', 'bjrNo', 'bjrName', 'bjDate'),
  sqPostponeDays: figure,
  bayqfjUrl: addresses,
  bjfjUrl: addresses,
});
export type SellingRequest = z.infer<typeof SellingRequest>;

const listed = <Args = PageArgs>(method: string) => sellingList<Args, SellingRequest>(method, SellingRequest);
const saved = (method: string) => sellingSave<SellingRequest>(method);

export const listDelays = listed('QueryRecordPostponeList');
export const listDelaysToConfirm = listed('QueryRecordPostponeInKhqrList');
export const saveDelay = saved('SaveRecordPostponeData');

export const listTransfers = listed('QueryRecordRelationTransferList');
export const listTransfersToConfirm = listed('QueryRecordRelationTransferInKhqrList');
export const saveTransfer = saved('SaveRecordRelationTransferData');

export const listModifications = listed<PageArgs & { shStatus?: string }>('QueryContractModifyApplyList');
export const saveModification = saved('SaveContractModifyApplyData');

export const listQuotes = listed('QueryQuoteList');
export const saveQuote = saved('SaveQuoteData');
