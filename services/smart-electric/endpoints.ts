import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, Label, listOf, LooseText, Shown } from '~/core/api/replyParts';
import { restRow, restRows } from '~/core/api/restRows';
import { checkedResult, plain } from '~/core/api/takes';

const FireAssetRtInfo = z.looseObject({
  assetId: AsText,
  stationName: Label.optional(),
  assetName: Label.optional(),
  /** Only a text is a state: the number 0 is none. */
  status: LooseText,
  classname: Label.optional(),
  devType: Label.optional(),
  sourceAddr: Label.optional(),
});
export type FireAssetRtInfo = z.infer<typeof FireAssetRtInfo>;

export const queryAssetStatusList = endpoint({ ...restRows.queryAssetStatusList, take: checkedResult(listOf(FireAssetRtInfo)) });

/** For each tag the fields "value<tag>" and "state<tag>". */
const FireAssetRtDetail = z.object({ lastUpdateDate: LooseText }).catchall(Shown);

export const queryAssetStatusDetail = endpoint({
  ...restRows.queryAssetStatusDetail,
  background: true,
  take: checkedResult(FireAssetRtDetail),
});

const HistoryPoint = z.object({ time: Label, value: Shown });
export type HistoryPoint = z.infer<typeof HistoryPoint>;

export const queryAssetHistory = endpoint({
  ...restRows.queryAssetHistoryList,
  // `asOf` is not sent: it makes the curve of a newer sample another one for the cache.
  send: ({ devId, measureTag }: { devId: string; measureTag: string; asOf?: string }) => ({ json: { devId, measureTag } }),
  background: true,
  take: checkedResult(listOf(HistoryPoint).catch([])),
});

export type OperationBody =
  | { type: string; devid?: string; zdljdz?: string }
  | { type: 'polling'; orderid: unknown; cz: string }
  | { type: 'reversion'; devid?: string; buro?: string; subburo?: string };

const OperationReply = z.object({ status: z.unknown().optional(), orderid: z.unknown().optional() }).catch({});
export type OperationReply = z.infer<typeof OperationReply>;

/** All stages of a remote operation. What counts as success differs from one to the next. */
const operation = endpoint({ ...restRow<OperationBody>('/newenergy/xiandqhzcjgk'), take: plain(OperationReply) });
export const operateAsset = { ...operation, writes: true, acts: true };
/** It follows a command by itself, whichever screen is in front by then. */
export const revertAsset = { ...operation, writes: true };
export const pollOperation = operation;
