import { camelCase } from 'es-toolkit';

import { textOf } from '~/core/ticket/model/names';
import { input, names, section, sentence, shown, statement, table, time, user } from '~/core/ticket/model/rows';
import type { RowTable } from '~/core/ticket/model/RowTable';
import { ANY_STEP, step, type TicketKind } from '~/core/ticket/model/TicketKind';

import {
  attachments,
  briefing,
  cardWith,
  distributionPeriods,
  ofDistributionService,
  rulesWith,
  SITE_IS_CLEAR,
  verdict,
} from './distribution';
import { byPaths, rowsByPaths } from './services';

const service = ofDistributionService('pdyzgzp');
const rows = (of: string) => rowsByPaths(service.path, of, 1000);
const above = { above: true };
const rules = rulesWith('tjgzfzrName', 'xkTjzjrName');

const taskOrders: RowTable = {
  ...rows('gzrwd'),
  looks: 'grid',
  empty: '没有工作任务单记录',
  retriesEmpty: true,
  groups: [
    {
      title: '工作任务记录单',
      columns: [
        ['工作任务单编号', 'taskNo', { width: 110 }],
        ['工作任务', 'workTask', { width: 200 }],
        ['小组负责人', 'xzfzrName', { width: 120 }],
        ['工作任务下发时间', 'startTime', { width: 120 }],
        ['工作结束报告时间', 'endTime', { width: 120 }],
      ],
    },
  ],
};

// prettier-ignore
const measures = (type: string, title: string): RowTable => ({
  ...rows('aqcs'),
  looks: 'grid',
  empty: '没有数据',
  groups: [{ title, holds: ({ aqcsType }) => textOf(aqcsType) === type, columns: [['内容', 'content', 1], ['是否执行', 'isExecute', { width: 100 }, 'yesNo']] }],
});

const groundWires: RowTable = {
  ...rows('jdx'),
  looks: 'grid',
  empty: '没有数据',
  groups: [
    {
      title: '工作班装设（或拆除）的接地线',
      columns: [
        ['线路名称或设备双重名称和装设位置', 'name', 1],
        ['接地线编号', 'jdxNo', { width: 70 }],
        ['装设时间', 'installTime', { width: 90 }],
        ['拆除时间', 'dismantleTime', { width: 90 }],
      ],
    },
  ],
};

export const firstKindPeriods = distributionPeriods('SafeProductionFirstKindTaskWorkPeriod', camelCase, {
  ...rows('mrksg'),
  empty: '无数据',
});

export const distributionFirst: TicketKind = {
  kind: '配电一种工作票',
  route: 'SafeProductionFirstKindTask',
  ...byPaths(service.path),
  ...service,
  carriers: { list: 'get', detail: 'query' },
  period: 'plan_work',
  card: cardWith('planWorkStartTime', 'planWorkEndTime'),
  tabs: [
    {
      title: '内容',
      editedAt: ANY_STEP,
      rows: [
        shown('orgName', '工作单位'),
        shown('teamName', '班组'),
        shown('gzfzrName', '工作负责人（监护人）', above),
        shown('gzbryName', '工作班人员（不包括工作负责人）', above),
        shown('gzbryNum', '工作班组人员数'),
        shown('workPlace', '工作地点或设备'),
        shown('workContent', '工作内容'),
        table(taskOrders),
        shown('permissionDevName', '许可的线路或设备', above),
        shown('planWorkStartTime', '计划工作开始时间'),
        shown('planWorkEndTime', '计划工作结束时间'),
        shown('qfrName', '签发人'),
        attachments,
      ],
    },
    {
      title: '安全措施',
      rows: [
        table(measures('10', '调控或运维人员[变（配）电站、发电厂]应采取的安全措施')),
        table(measures('20', '工作班完成的安全措施')),
        table(groundWires),
        table(measures('30', '配合停电线路应采取的安全措施')),
        shown('otherDevName', '保留或邻近的带电线路、设备', above),
        shown('otherAqcsAndZysx', '其他安全措施和注意事项', above),
      ],
    },
  ],
  steps: {
    qf: step({
      title: '签发',
      named: 'qfr',
      rows: [
        time('qfReceiveTime', '收到工作票时间'),
        user('qfrName', '签发人'),
        time('qfTime', '签发时间'),
        names('qfOneHqrName', '会签人（1）'),
        time('qfOneHqTime', '会签时间'),
        names('qfTwoHqrName', '会签人（2）'),
        time('qfTwoHqTime', '会签时间'),
        verdict('qfResult'),
        user('tjgzfzrName', '提交工作负责人'),
      ],
      rules: rules.qf,
    }),
    qz: step({
      title: '签字',
      rows: [user('qzGzfzrName', '工作负责人'), time('qzTime', '签字时间'), verdict('qzResult'), user('tjxkrName', '提交工作许可人')],
      rules: rules.qz,
    }),
    xk: step({
      title: '许可',
      named: 'xkr',
      rows: [
        user('xkrName', '许可人'),
        time('xkTime', '许可时间'),
        input('xkWay', '许可方式'),
        user('xkGzfzrName', '工作负责人签字'),
        input('xkAqcsAndZysx', '其他安全措施和注意事项补充'),
        verdict('xkResult'),
        user('xkTjzjrName', '提交终结人'),
      ],
      rules: rules.xk,
    }),
    zj: step({
      title: '终结',
      named: 'zjr',
      rows: [
        briefing,
        names('zjConfirmItem', ''),
        section('工作负责人变动情况'),
        user('gzpbgYgzfzrName', '原工作负责人'),
        user('gzpbgBggzfzrName', '变更工作负责人'),
        time('bgTime', '变更时间'),
        user('gzpbgGzqfrName', '工作票签发人'),
        section('工作人员变动情况'),
        names('gzpbgYgzbryName', '原工作班人员', { multiple: true }),
        names('gzpbgBggzbryName', '变更工作班人员', { multiple: true }),
        time('bgGzbryTime', '变更时间'),
        user('gzpbgGzfzrName', '工作负责人'),
        section('工作延期'),
        time('yxqyqTime', '延期至'),
        user('gzpyqGzfzrName', '工作负责人'),
        time('gzpyqGzfzrQrTime', '确认时间'),
        user('gzpyqGzxkrName', '工作许可人'),
        time('gzpyqGzxkrQrTime', '时间'),
        table(firstKindPeriods),
        section('工作完工'),
        input('wgYccjdxzs', '工作班现场所装设接地线并已全部拆除', { ...above, unit: '组' }),
        input('wgYccgrbaxzs', '工作班现场所装设个人保安线并已全部拆除', { ...above, unit: '组' }),
        statement(SITE_IS_CLEAR),
        input('wgReportMode', '报告方式'),
        user('wgGzfzrName', '工作负责人'),
        user('wgGzxkrName', '工作许可人'),
        time('wgReportTime', '完工报告时间'),
        section('工作票终结'),
        sentence(
          ['已拆除工作许可人现场所挂'],
          [
            { field: 'zjYccjdxbh', label: '接地线编号' },
            '（编号）接地线共',
            { field: 'zjYccjdxzs', label: '接地线组数', numeric: true },
            '组',
          ],
          [
            '已拉开',
            { field: 'zjYccjddzbh', label: '接地刀闸编号' },
            '（编号）接地刀闸共',
            { field: 'zjYccjddzzs', label: '接地刀闸副数', numeric: true },
            '副',
          ],
        ),
        time('zjTime', '工作票结束时间'),
        user('zjGzxkrName', '工作许可人'),
        section('备注'),
        user('bzZzjhrName', '专责监护人'),
        input('bzFzjh', '负责监护'),
        input('bzQtsx', '其他事项'),
      ],
    }),
  },
};
