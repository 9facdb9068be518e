import { later, opened } from '~/core/ticket/model/fills';
import { textOf } from '~/core/ticket/model/names';
import { input, result, shown, time } from '~/core/ticket/model/rows';
import type { RowTable } from '~/core/ticket/model/RowTable';
import { step, type TicketKind, type TicketRecord } from '~/core/ticket/model/TicketKind';
import { me } from '~/core/workflow/defaults';
import { passed } from '~/services/safe-production/kinds/common';
import { done } from '~/services/safe-production/kinds/operationDemand';

import { ofSubstationService, OperationDemandType } from './services';
import { allTicked, anybody, executedSteps, operationTicket, recordings, review, tabsOf } from './switching';

/** Whether the measures are taken away or put in place. */
export const SafetyPrecautionType = { unmount: '0', mount: '1' } as const;
const { mount, unmount } = SafetyPrecautionType;

const afterStart = { settles: 'czKssj' };

const typeNames: Record<string, string> = { [mount]: '装', [unmount]: '拆' };
const mounts = ({ taskType }: TicketRecord) => textOf(taskType) === mount;
const unmounts = ({ taskType }: TicketRecord) => textOf(taskType) === unmount;

/** A ticket of neither type shows no such row, and sends whom it holds. */
const byType = <Name extends string>(name: Name, toMount: string, toUnmount: string) =>
  [
    anybody(name, toMount, { absent: 'keep', shownWhen: mounts }),
    anybody(name, toUnmount, { absent: 'keep', shownWhen: unmounts }),
  ] as const;

// prettier-ignore
const steps: RowTable = {
  ...executedSteps,
  groups: [{ columns: [['顺序', 'orderNo', 1], ['操作项目', 'czxm', 4], ['是否已执行', 'isExecute', 2, 'box']] }],
  tick: ({ isExecute }, ticket, loaded) => ({ ...loaded, base_uuid: ticket, is_execute: isExecute }),
};

const content = [
  shown('orgName', '单位名称'),
  shown('substationName', '变电站'),
  shown('devName', '设备'),
  shown('gzpTaskNo', '工作票编号'),
  shown('sdgzpTime', '收到工作票时间'),
  shown('gzpQfrName', '工作票签发人'),
  shown('sprName', '收票人'),
  shown('hbddyName', '汇报调度员'),
  shown('hbrName', '汇报人'),
  shown('czrw', '操作任务'),
  shown('tprName', '填票人'),
  shown('tjshrName', '提交审核人'),
  shown('taskType', '操作票类型', { as: code => typeNames[code] ?? '' }),
];

/** The ticket by which the safety measures of a work ticket are put in place, or taken away. */
export const safetyPrecaution: TicketKind = {
  kind: OperationDemandType.SAFETY_PRECAUTION,
  route: 'SafetyPrecaution',
  ...ofSubstationService('aqcsczp'),
  ...operationTicket,
  card: { about: ['substationName', 'devName', 'czrw'], time: ['收到操作票时间', 'sdgzpTime'] },
  isSaveAttachment: '1',
  tabs: tabsOf(content, steps),
  steps: {
    sh: review({ verdict: result('shResult', '审核结果', passed) }),
    zj: step({
      title: '终结',
      named: 'tjzjr',
      rows: [
        time('zjSdczpTime', '收到操作票时间'),
        time('czKssj', '操作开始时间'),
        time('czJssj', '操作结束时间', afterStart),
        anybody('czr', '操作人'),
        anybody('jhr', '监护人'),
        anybody('zbfzr', '值班负责人'),
        ...byType('hbddy', '发许可开工令调度员', '汇报调度员'),
        ...byType('hbr', '接受人', '汇报人'),
        time('gzjsTime', '许可开工令时间', { ...afterStart, toTheMinute: true, shownWhen: mounts }),
        time('gzjsTime', '工作结束时间', { ...afterStart, toTheMinute: true, shownWhen: values => !mounts(values) }),
        result('zjResult', '执行结果', done),
        recordings(),
        input('bz', '备注'),
      ],
      fill: { zjSdczpTime: opened, czr: me, czKssj: opened, czJssj: later(30, 'czKssj'), gzjsTime: later(0, 'czJssj') },
      rules: ['zjSdczpTime', 'czKssj', 'czJssj', 'czr', 'jhr', 'zbfzr', ['gzjsTime', '工作结束时间必填'], 'zjResult'],
      // prettier-ignore
      body: [
        'uuid', 'zj_sdczp_time', 'czr_id', 'czr_name', 'gzjs_time', 'jhr_id', 'jhr_name', 'zbfzr_id', 'zbfzr_name', 'zj_result', 'cz_kssj',
        'cz_jssj', 'bz', 'attachUrl', 'isSaveAttachment', 'hbddy_id', 'hbddy_name', 'hbr_id', 'hbr_name',
      ],
      blanks: ['bz'],
      ticked: { ...allTicked(steps), on: 'send' },
    }),
  },
};
