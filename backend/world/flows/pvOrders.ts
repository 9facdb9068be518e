/*
 * Defines the three kinds of photovoltaic work order: cleaning, defect and patrol. They share one
 * pattern: an order is filed with its people named, carried out, then accepted or returned to the
 * handler. `judged` translates the result of acceptance into the next status through a small table
 * for each kind, and refuses a result that the table doesn't hold. The organisation comes from the
 * station's equipment through `orgOf`.
 */
import { refuse } from '../../answer';
import { equipment } from '../equipment';
import { seedCleanings, seedDefects, seedPatrols } from '../pvOrders/seeds';
import { defineFlow } from '../workflows';

/**
 * Any of the names may be missing or null, which is why `whose` falls back to an empty id.
 */
type Texts<Names extends string> = Partial<Record<Names, string | null>>;
type Station = Partial<Record<'factoryId' | 'factoryName', string>>;

/** By name: the stored value and the one to show. */
export type DataItems = Record<string, Texts<'value' | 'convertValue'> | undefined>;
/**
 * Unlike the other two orders, it keeps its people and results in `items`, by name, not in fields
 * of its own.
 */
export type Cleaning = Station & { no?: string; items: DataItems };

/**
 * Every field is required here, unlike the texts of the defect it belongs to.
 */
export type DefectAttachment = Record<
  'uuid' | 'ywType' | 'ywUuid' | 'attachUrl' | 'humbnailUrl' | 'fileId' | 'fileName' | 'createTime',
  string
>;

// prettier-ignore
export type Defect = Station & { attachmentList?: DefectAttachment[] } & Texts<
  | 'flawNo' | 'queryType' | 'assetId' | 'assetName' | 'flawLevel' | 'qxxxms' | 'fxrname' | 'fxDate' | 'clqxDate'
  | 'tbDeptNo' | 'tbDeptName' | 'tbrId' | 'tbrName' | 'tbDate' | 'arrangeXqrId' | 'arrangeXqrName' | 'postYsrId' | 'postYsrName' | 'postYsrPhone'
  | 'xqqxAssetId' | 'xqqxAssetName' | 'xqqxReason' | 'xqTime' | 'xqjg' | 'xqrId' | 'xqrName' | 'clqksm' | 'ysjr' | 'ysrId' | 'ysrName' | 'ysTime' | 'ysqk'
>;

export type Finding = { code: string; errorpicurls?: string[] | null } & Texts<'itemStatus' | 'remark'>;

// prettier-ignore
export type Patrol = Station & { devErrors?: Finding[]; cljgFjUrls?: string[] } & Texts<
  | 'taskNo' | 'address' | 'contactname' | 'telephone' | 'tourTime' | 'xsrId' | 'xsrName' | 'xsrTelephone' | 'xscyId' | 'xscyName'
  | 'ysrId' | 'ysrName' | 'bz' | 'bzrId' | 'bzrName' | 'bzTime' | 'weather' | 'temp' | 'startTime' | 'endTime' | 'jlContent' | 'xsxjContent'
  | 'qrrFj' | 'qrTime' | 'shjlFlag' | 'shMemo' | 'shrId' | 'shrName'
>;

/** A rejection returns an order to its handling, with the result kept. */
const judged = (result: unknown, steps: Record<string, string>) => steps[String(result)] ?? refuse('请选择验收结果');

/**
 * An unknown station gives undefined, not an error.
 */
const orgOf = ({ factoryId }: Station) => equipment().get(Number(factoryId))?.orgNo;

// None of them has a part in the to-do list or the messages.

export const cleanings = defineFlow<Cleaning>({
  code: 'PVCLEAN_LC',
  title: '清洗工单',
  prefix: 'QXGD',
  numberField: 'no',
  steps: {
    0: { name: '新建', next: ({ items }) => (items.acceptor?.value ? '10' : refuse('请选择验收人')) },
    10: { name: '待处理', whose: ({ items }) => [items.cleaner?.value ?? ''], next: () => '20' },
    20: {
      name: '待验收',
      whose: ({ items }) => [items.acceptor?.value ?? ''],
      // 'T' ends the order at 30, 'F' sends it back to 10, and a flag not yet set is refused.
      next: ({ items }) => judged(items.flag?.value, { T: '30', F: '10' }),
    },
    30: { name: '已完成' },
  },
  orgOf,
  seed: seedCleanings,
});

/**
 * Acceptance reads `ysjr`: 20 closes the defect, 10 returns it to QXXQ.
 */
export const pvDefects = defineFlow<Defect>({
  code: 'PVDEFECT_LC',
  title: '缺陷工单',
  prefix: 'XQGD',
  numberField: 'flawNo',
  steps: {
    QXTB: {
      name: '缺陷填报',
      // The author alone, whatever the record's `tbrId` says.
      whose: (_defect, { author }) => [author],
      // Both people are asked for at once, as the step after this one moves on without checking
      // for an acceptor.
      next: ({ arrangeXqrId, postYsrId }) => (arrangeXqrId && postYsrId ? 'QXXQ' : refuse('请选择消缺人和验收人')),
    },
    QXXQ: { name: '缺陷消缺', whose: ({ arrangeXqrId }) => [arrangeXqrId ?? ''], next: () => 'QXYS' },
    QXYS: { name: '缺陷验收', whose: ({ postYsrId }) => [postYsrId ?? ''], next: ({ ysjr }) => judged(ysjr, { 20: 'END', 10: 'QXXQ' }) },
    END: { name: '已完成' },
  },
  orgOf,
  seed: seedDefects,
});

/**
 * The statuses skip 3: acceptance with '1' leads from 2 to 4, and '0' leads back to 1. While the
 * order is at 1, the leader and the member in `xscyId` both count as its handlers.
 */
export const pvPatrols = defineFlow<Patrol>({
  code: 'PVINSPECT_LC',
  title: '巡视工单',
  prefix: 'XSGD',
  numberField: 'taskNo',
  steps: {
    0: { name: '编制', next: ({ xsrId, ysrId }) => (xsrId && ysrId ? '1' : refuse('请选择巡视负责人和验收人')) },
    1: { name: '待处理', whose: ({ xsrId, xscyId }) => [xsrId ?? '', xscyId ?? ''], next: () => '2' },
    2: { name: '待验收', whose: ({ ysrId }) => [ysrId ?? ''], next: ({ shjlFlag }) => judged(shjlFlag, { 1: '4', 0: '1' }) },
    4: { name: '完结' },
  },
  orgOf,
  seed: seedPatrols,
});

export default [cleanings, pvDefects, pvPatrols];
