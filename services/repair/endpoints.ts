import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { listOf } from '~/core/api/replyParts';
import { restRow, restRows } from '~/core/api/restRows';
import { result, withRecord } from '~/core/api/takes';
import { asNoticeError, getErrorReason } from '~/core/errors/errorWording';
import type { Range } from '~/core/workflow/useShelvedPages';

import { DebugRecord, RepairTaskRecord } from './records';

const takeRows = <Item>(Item: z.ZodType<Item>) => result(0, listOf(Item));

const takeStored = <Item extends { uuid?: string | null }>(Item: z.ZodType<Item>) =>
  withRecord(
    result(
      0,
      Item.refine(({ uuid }) => uuid),
    ),
  );

function failPage(error: unknown): never {
  throw getErrorReason(error) ? error : asNoticeError(error, '加载失败');
}

interface RepairFilter {
  buro?: string;
  subburo?: string;
  business_source?: string;
  /** Joined by commas. */
  status?: string;
  dateLimit?: number;
}

export const getRepairTasks = endpoint<RepairFilter & Range, RepairTaskRecord[]>({
  ...restRows.queryRepairTaskList,
  take: takeRows(RepairTaskRecord),
  recover: failPage,
});
export const getRepairTask = endpoint({ ...restRows.queryRepairTaskDetail, take: takeStored(RepairTaskRecord) });
export const saveRepairTask = endpoint({ ...restRows.saveRepairTask, take: takeStored(RepairTaskRecord) });
export const sendRepairTask = endpoint({ ...restRows.sendRepairTask, take: takeStored(RepairTaskRecord) });

export const getDebugRecords = endpoint({
  ...restRow<Range>('/QVZ/repair/QueryFaulthandleData'),
  take: takeRows(DebugRecord),
  recover: failPage,
});
export const getDebugRecord = endpoint({
  ...restRow<{ uuid: string }>('/QVZ/repair/QueryFaulthandleDetail'),
  take: takeStored(DebugRecord),
});
export const saveDebugRecord = endpoint({
  ...restRow<object>('/QVZ/repair/SaveFaulthandleData'),
  writes: true,
  take: takeStored(DebugRecord),
});
