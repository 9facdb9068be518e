import { ifMissing, later, myUnit, now } from '~/core/ticket/model/fills';
import { devices, input, people, person, station, time, unit } from '~/core/ticket/model/rows';
import type { TicketRecord } from '~/core/ticket/model/TicketKind';

import { DOUBLE_NAMES } from './common';

// What the drafts of the four work tickets share.

const emptied = { absent: 'empty' } as const;

const unitRow = unit('org', '单位名称', emptied);
const team = [
  person('gzfzr', '工作负责人', emptied),
  person('jxbz', '班组', { ...emptied, picks: 'DEPT' }),
  people('gzbry', '工作班人员', { ...emptied, typed: true }),
  input('gzbrys', '工作班组人员数：', { numeric: true }),
] as const;

export const inSubstation = [
  unitRow,
  station('substation', '变电站', { ...emptied, site: 'Substation' }),
  devices('dev', '设备', { ...emptied, site: 'Substation' }),
  ...team,
] as const;

export const onLine = [
  unitRow,
  station('sdline', '线路', { ...emptied, site: 'line' }),
  devices('dev', '设备', { ...emptied, site: 'line' }),
  ...team,
] as const;

export const doubleNames = input('gzscmc', DOUBLE_NAMES, { above: true });
export const plannedTime = [
  time('jhgz_kssj', '计划工作开始时间', { settles: 'jhgz_jssj' }),
  time('jhgz_jssj', '计划工作结束时间', { settles: 'jhgz_kssj' }),
] as const;
export const draftedAt = time('fp_time', '拟票时间');
export const toIssuer = person('tjqfr', '签发人', emptied);

export const draftFill = { org: myUnit, jhgz_kssj: ifMissing('jhgz_kssj', now), jhgz_jssj: ifMissing('jhgz_jssj', later(15)) };
export const datedDraftFill = { ...draftFill, fp_time: ifMissing('fp_time', now) };

export const draftRules = <Site extends string>(site: Site) =>
  [['org', '电网单位必填'], site, 'dev', ['jxbz', '检修班组必填'], 'gzfzr', 'gzbry', 'tjqfr'] as const;

export const drafting = {
  title: '拟票',
  isSaveAttachment: null,
  body: (record: TicketRecord) => ({ ...record, task_no: record.task_no ?? '' }),
};
