import { camelCase } from 'es-toolkit';

import { input, names, section, shown, table, time, user } from '~/core/ticket/model/rows';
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

const service = ofDistributionService('pdezgzp');
const { path } = service;
const above = { above: true };
const rules = rulesWith('tjqzrName', 'tjzjrName');

// prettier-ignore
const workList: RowTable = {
  of: 'task',
  keys: 'camel',
  paths: { list: `${path}/taskList` },
  carriers: { list: 'query' },
  asks: ({ ticket }) => ({ baseUuid: ticket, start: 0, limit: 20 }),
  looks: 'grid',
  empty: '没有工作内容记录',
  groups: [{ title: '工作内容', columns: [['地址', 'location', 1], ['工作内容', 'content', 1]] }],
};

/** Its people are spelled `kggzfzrName`. */
const periodKey = (snakeKey: string) => camelCase(snakeKey.replace('_gz', 'gz'));

export const secondKindPeriods = distributionPeriods('SafeProductionSecondKindTaskWorkPeriod', periodKey, {
  of: 'workTime',
  keys: 'camel',
  paths: { list: `${path}/workTimeList`, save: `${path}/saveWorkTime`, remove: `${path}/deleteWorkTime` },
  carriers: { list: 'form', save: 'form', remove: 'form' },
  asks: ({ ticket }) => ({ baseUuid: ticket, start: 0, limit: -1 }),
  empty: '没有数据',
});

export const distributionSecond: TicketKind = {
  kind: '配电二种工作票',
  route: 'SafeProductionSecondKindTask',
  ...service,
  paths: { list: `${path}/list`, detail: `${path}/get`, write: (_, intent) => `${path}/${intent}` },
  carriers: { list: 'query', detail: 'query' },
  period: 'jh',
  // Unlike the ticket, its row in the list spells these in lower case.
  card: cardWith('jhkssj', 'jhjssj'),
  tabs: [
    {
      title: '内容',
      editedAt: ANY_STEP,
      rows: [
        shown('orgName', '工作单位'),
        shown('bzName', '班组'),
        shown('gzfzrName', '工作负责人（监护人）', above),
        shown('gzbryName', '工作班人员（不包括工作负责人）', above),
        shown('gzbryNumber', '工作班组人员数', above),
        table(workList),
        shown('gztjhaqcs', '工作条件和安全措施', above),
        shown('permissionDevName', '许可的线路或设备', above),
        shown('jhKssj', '计划开始时间'),
        shown('jhJssj', '计划结束时间'),
        shown('tjqfrName', '签发人'),
        attachments,
      ],
    },
  ],
  steps: {
    qf: step({
      title: '签发',
      rows: [
        time('qfSdgzpTime', '收到工作票时间'),
        user('qfrName', '签发人'),
        time('qfTime', '签发时间'),
        verdict('qfResult'),
        user('tjqzrName', '提交工作负责人'),
      ],
      rules: rules.qf,
    }),
    qz: step({
      title: '签字',
      rows: [user('qzgzfzrName', '工作负责人'), time('qzTime', '签字时间'), verdict('qzResult'), user('tjxkrName', '提交许可人')],
      rules: rules.qz,
    }),
    xk: step({
      title: '许可',
      rows: [
        user('xkrName', '许可人'),
        time('xkgzTime', '许可时间'),
        input('xkfs', '许可方式'),
        user('xkgzfzrName', '工作负责人'),
        input('xcbcaqcs', '现场补充的安全措施'),
        verdict('xkResult'),
        user('tjzjrName', '提交终结人'),
      ],
      rules: rules.xk,
    }),
    zj: step({
      title: '终结',
      rows: [
        briefing,
        names('xcjd', '工作班成员', { multiple: true }),
        time('zjgzKssj', '工作开始时间'),
        user('zjgzfzrName', '工作负责人'),
        section('工作延期'),
        time('yqTime', '工作票延期至'),
        user('yqgzfzrName', '工作负责人'),
        time('yqgzfzrTime', '工作负责人确认后时间'),
        user('yqgzxkrName', '工作许可人'),
        time('yqgzxkrTime', '工作许可人确认后时间'),
        table(secondKindPeriods),
        section('工作完工'),
        time('wgTime', '完工时间'),
        user('wggzfzrName', '工作负责人'),
        section(`工作终结\r\n请确保${SITE_IS_CLEAR}。`),
        input('zjBgfs', '报告方式'),
        user('gzzjGzfzrName', '工作负责人'),
        time('zjTime', '终结报告时间'),
        user('gzzjGzxkrName', '工作许可人'),
        section('备注'),
        user('jhrName', '专责监护人'),
        input('fzjh', '负责监护'),
        input('bz', '其他事项'),
      ],
    }),
  },
};
