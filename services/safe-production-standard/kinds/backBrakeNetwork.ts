import { later, now, opened } from '~/core/ticket/model/fills';
import { textOf } from '~/core/ticket/model/names';
import { devices, input, result, shown, station, table, time, unit } from '~/core/ticket/model/rows';
import type { RowTable } from '~/core/ticket/model/RowTable';
import { step, type TicketKind } from '~/core/ticket/model/TicketKind';
import { me } from '~/core/workflow/defaults';
import { qualified } from '~/services/safe-production/kinds/common';
import { done } from '~/services/safe-production/kinds/operationDemand';
import { byMoveType, draftOperationSteps } from '~/services/safe-production/kinds/tables';

import { ofSubstationService, OperationDemandType } from './services';
import { allTicked, anybody, executedSteps, operationTicket, recordings, review, tabsOf } from './switching';

const names = ofSubstationService('pwdzczp');

const draftSteps: RowTable = {
  ...draftOperationSteps,
  dialog: {
    body: ({ uuid, baseUuid, isExecute, czxm, bz }, ticket) => ({
      uuid: textOf(uuid),
      base_uuid: baseUuid || ticket,
      is_execute: textOf(isExecute),
      czxm: textOf(czxm),
      bz: textOf(bz),
    }),
  },
  batch: {
    path: `${names.path}/batchAddPwdzczpCzbz`,
    input: {
      label: '操作项目：',
      field: 'czxm',
      multiline: true,
      placeholder: '请以单个空格作为新操作项目记录的标识：如操作项目一 操作项目二 操作项目三',
    },
    body: ({ czxm }, ticket) => ({ base_uuid: ticket, batch_czxm: textOf(czxm).split(' ').filter(Boolean).join('\n') }),
  },
  move: byMoveType(`${names.path}/movePwdzczpCzbz`),
  remove: draftOperationSteps.remove && { ...draftOperationSteps.remove, wordless: true },
};

const content = [
  shown('orgName', '电网单位'),
  shown('xlName', '配网线路'),
  shown('devName', '设备'),
  shown('gzpNo', '工作票编号'),
  shown('flrName', '发令人'),
  shown('slrName', '受令人'),
  shown('czdd', '操作地点'),
  shown('czrw', '操作任务'),
  shown('kprName', '开票人'),
  shown('kpTime', '开票时间'),
  shown('tjshrName', '提交审核人'),
];

const onFeeder = { site: 'feeder', absent: 'omit' } as const;

/** The switching ticket of the distribution network: the only one that is drafted on the phone. */
export const backBrakeNetwork: TicketKind = {
  kind: OperationDemandType.BACK_BRAKE_NETWORK,
  route: 'BackBrakeNetwork',
  draftRoute: 'BackBrakeNetwork',
  ...names,
  ...operationTicket,
  card: { about: ['xlName', 'devName', 'czrw'], time: ['开票时间', 'kpTime'] },
  flags: { stored: 1, blank: 0 },
  isSaveAttachment: '1',
  tabs: tabsOf(content, executedSteps),
  steps: {
    np: step({
      title: '拟票',
      rows: [
        shown('taskNo', '操作票编号'),
        unit('org', '用电单位', { listed: true }),
        input('gzpNo', '工作票编号'),
        station('xl', '配网线路', onFeeder),
        devices('dev', '设备', onFeeder),
        anybody('flr', '发令人'),
        anybody('slr', '受令人'),
        input('czdd', '操作地点'),
        input('czrw', '操作任务'),
        anybody('kpr', '开票人'),
        time('kpTime', '开票时间'),
        anybody('tjshr', '提交审核人'),
      ],
      fill: { kpTime: now },
      rules: [
        ['org', '用电单位'],
        ['xl', '配网线路'],
        ['dev', '设备'],
        ['flr', '发令人'],
        ['slr', '受令人'],
        ['czdd', '操作地点'],
        ['czrw', '操作任务'],
        ['kpr', '开票人'],
        ['kpTime', '开票时间'],
        ['tjshr', '提交审核人'],
      ],
      // prettier-ignore
      body: [
        'uuid', 'task_no', 'gzp_no', 'org_no', 'org_name', 'xl_id', 'xl_name', 'dev_id', 'dev_name', 'kp_time', 'flr_id', 'flr_name',
        'slr_id', 'slr_name', 'czdd', 'czrw', 'kpr_id', 'kpr_name', 'tjshr_id', 'tjshr_name',
      ],
      blanks: ['uuid'],
      isSaveAttachment: null,
      draftTabs: [{ title: '操作步骤', rows: [table(draftSteps)] }],
      needsNoSave: true,
    }),
    sh: review({ reviewer: '审票人', verdict: result('shResult', '审查结果', qualified) }),
    zj: step({
      title: '终结',
      named: 'tjzjr',
      rows: [
        time('zjSdczpTime', '收到操作票时间'),
        time('flTime', '发令时间'),
        time('cz_kssj', '操作开始时间'),
        time('cz_jssj', '操作结束时间', { settles: 'cz_kssj' }),
        anybody('czr', '操作人'),
        anybody('jhr', '监护人'),
        result('zxResult', '执行结果', done),
        input('bz', '备注'),
        recordings('附件'),
      ],
      fill: { zjSdczpTime: opened, czr: me, flTime: opened, cz_kssj: opened, cz_jssj: later(15, 'cz_kssj') },
      rules: ['zjSdczpTime', 'czr', 'jhr', 'flTime', 'zxResult', 'cz_kssj', 'cz_jssj'],
      body: [
        'uuid',
        'zj_sdczp_time',
        'czr_id',
        'czr_name',
        'fl_time',
        'cz_kssj',
        'cz_jssj',
        'jhr_id',
        'jhr_name',
        'zx_result',
        'bz',
        'attachUrl',
      ],
      blanks: ['bz'],
      ticked: allTicked(executedSteps),
    }),
  },
};
