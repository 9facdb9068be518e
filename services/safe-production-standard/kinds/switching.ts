import { now, opened } from '~/core/ticket/model/fills';
import { images, table, time, type result, type TicketRow } from '~/core/ticket/model/rows';
import type { RowTable } from '~/core/ticket/model/RowTable';
import { step } from '~/core/ticket/model/TicketKind';
import { me } from '~/core/workflow/defaults';

import { anyone } from './stationSteps';

// What the operation tickets share. Their records come in camel case; the substation service takes their bodies in snake case.

export const operationTicket = { keys: 'camel', period: 'cz' } as const;

/** Half a pair shows as nobody, and is not sent. */
export const anybody = <Name extends string>(name: Name, label: string, settings?: Parameters<typeof anyone>[2]) =>
  anyone(name, label, { absent: 'omit', ...settings });

export const recordings = (label = '附件：') => images('attachUrl', label, { audio: true });

/** Operations that are ticked once, when they have been carried out. */
// prettier-ignore
export const executedSteps: RowTable = {
  of: 'Czbz',
  keys: 'camel',
  loadsOn: true,
  needsList: true,
  manner: 'lenient',
  groups: [{ columns: [['', 'isExecute', 2, 'box'], ['顺序', 'orderNo', 1], ['操作项目', 'czxm', 4]] }],
  tick: ({ uuid, isExecute, czxm, bz }, ticket) => ({ base_uuid: ticket, uuid, is_execute: isExecute, czxm, bz }),
};

export const tabsOf = (content: readonly TicketRow[], steps: RowTable) => [
  { title: '内容', rows: content },
  { title: '操作步骤', rows: [table(steps)], editedAt: 'zj' },
];

export const allTicked = (steps: RowTable) => ({ table: steps, message: '请完成所有操作步骤' });

interface Review {
  reviewer?: string;
  verdict: ReturnType<typeof result<'shResult'>>;
  files?: TicketRow;
}

export const review = ({ reviewer = '审核人', verdict, files = recordings() }: Review) =>
  step({
    title: '审核',
    named: 'tjshr',
    rows: [
      time('shSdczpTime', '收到操作票时间'),
      anybody('shr', reviewer),
      time('shTime', '审核时间'),
      verdict,
      anybody('tjzjr', '提交终结人'),
      files,
    ],
    fill: { shSdczpTime: opened, shr: me, shTime: now },
    rules: ['shSdczpTime', 'shr', 'shTime', ['shResult', '审核结果必填'], 'tjzjr'],
    body: ['uuid', 'sh_sdczp_time', 'shr_id', 'shr_name', 'sh_time', 'sh_result', 'tjzjr_id', 'tjzjr_name', 'attachUrl'],
  });
