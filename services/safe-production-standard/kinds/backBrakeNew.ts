import { camelCase, mapValues } from 'es-toolkit';

import { later, opened } from '~/core/ticket/model/fills';
import { input, kept, result, shown, time, type TicketRow } from '~/core/ticket/model/rows';
import type { RowTable } from '~/core/ticket/model/RowTable';
import type { TicketKind, TicketStep } from '~/core/ticket/model/TicketKind';
import { me } from '~/core/workflow/defaults';
import { qualified } from '~/services/safe-production/kinds/common';
import { done } from '~/services/safe-production/kinds/operationDemand';

import { ofPvService, ofSubstationService, OperationDemandType, pvRows } from './services';
import { allTicked, anybody, executedSteps, operationTicket, recordings, review, tabsOf } from './switching';

// The switching tickets that follow a dispatcher's advance order: of a substation, and of a PV station.

const toTheMinute = { as: (moment: string) => moment.slice(0, 'YYYY-MM-DD HH:mm'.length) };

const contentAt = (place: TicketRow) => [
  shown('orgName', '单位名称'),
  place,
  shown('devName', '设备'),
  shown('yfTime', '预发令时间', toTheMinute),
  shown('ydczTime', '预定操作时间', toTheMinute),
  shown('yfddyName', '预发调度员'),
  shown('yfjsrName', '接受人'),
  shown('tprName', '填票人'),
  shown('czrw', '操作任务'),
  shown('shrName', '审核人'),
];

interface Differences {
  /** The fields of the operation's times. */
  start: string;
  end: string;
  files: { sh: TicketRow; zj: TicketRow };
  operations: RowTable;
}

const stepsOf = ({ start, end, files, operations }: Differences): Record<'sh' | 'zj', TicketStep> => ({
  sh: review({ verdict: result('shResult', '审查结果', qualified), files: files.sh }),
  zj: {
    title: '终结',
    named: 'tjzjr',
    rows: [
      time('zjSdczpTime', '收到操作票时间'),
      anybody('czr', '操作人'),
      anybody('flddy', '发令调度员'),
      anybody('fljsr', '接受人'),
      time('flTime', '正令时间'),
      time(start, '操作开始时间'),
      time(end, '操作结束时间', { settles: start }),
      result('zxResult', '执行结果', done),
      anybody('jhr', '监护人'),
      anybody('zbfzr', '值班负责人'),
      input('bz', '备注'),
      files.zj,
    ],
    fill: { zjSdczpTime: opened, czr: me, flTime: opened, [start]: opened, [end]: later(15, start) },
    rules: ['zjSdczpTime', 'czr', 'flTime', 'zxResult', ['flddy', '发令调度人必填'], 'fljsr', start, end, 'jhr', 'zbfzr'],
    // prettier-ignore
    body: [
      'uuid', 'zj_sdczp_time', 'czr_id', 'czr_name', 'fl_time', 'flddy_id', 'flddy_name', 'fljsr_id', 'fljsr_name', 'cz_kssj', 'cz_jssj',
      'jhr_id', 'jhr_name', 'zbfzr_id', 'zbfzr_name', 'zx_result', 'bz', 'attachUrl',
    ],
    blanks: ['bz'],
    ticked: allTicked(operations),
  },
});

export const backBrakeNew: TicketKind = {
  kind: OperationDemandType.BACK_BRAKE_NEW,
  route: 'BackBrakeNew',
  ...ofSubstationService('newbddzczp'),
  infix: 'PtmBddzczp',
  statusPrefix: 'ptm_new_bddzczp_',
  ...operationTicket,
  card: { about: ['substationName', 'devName', 'czrw'], time: ['预发时间', 'yfTime'] },
  isSaveAttachment: ({ attachUrl }) => (Array.isArray(attachUrl) && attachUrl.length > 0 ? '1' : '0'),
  tabs: tabsOf(contentAt(shown('substationName', '变电站')), executedSteps),
  steps: stepsOf({ start: 'cz_kssj', end: 'cz_jssj', files: { sh: recordings(), zj: recordings('附件') }, operations: executedSteps }),
};

const pv = ofPvService('dzczp');

const pvSteps: RowTable = {
  ...executedSteps,
  ...pvRows('dzczp', 'czbz'),
  tick: ({ uuid, isExecute, czxm, bz }, baseUuid) => ({ baseUuid, uuid, isExecute, czxm, bz }),
};

const filesAt = (step: string) => kept(`${pv.path}/attachment`, { status: pv.statusPrefix + step });

/** The PV service takes its bodies in camel case, and keeps the attachments apart. */
const forPv = ({ body, ...rest }: TicketStep): TicketStep => ({
  ...rest,
  body: typeof body === 'object' ? body.filter(key => key !== 'attachUrl').map(camelCase) : body,
});

export const backBrakePhotovoltaic: TicketKind = {
  kind: OperationDemandType.BACK_BRAKE_GF,
  route: 'BackBrakePhotovoltaic',
  ...pv,
  manner: 'verbatim',
  ...operationTicket,
  card: { about: ['epowersystemName', 'devName', 'czrw'], time: ['预发时间', 'yfTime'] },
  tabs: tabsOf(contentAt(shown('epowersystemName', '光伏站')), pvSteps),
  steps: mapValues(
    stepsOf({ start: 'czKssj', end: 'czJssj', files: { sh: filesAt('sh'), zj: filesAt('zj') }, operations: pvSteps }),
    forPv,
  ),
};
