import { mapKeys, mapValues } from 'es-toolkit';

import { me } from '~/core/workflow/defaults';
import * as common from '~/services/safe-production/kinds/common';
import { now, yes } from '~/services/safe-production/ticket/model/fills';
import { keyOf } from '~/services/safe-production/ticket/model/names';
import { input, person, pickOrType, section, table, time, type TicketRow } from '~/services/safe-production/ticket/model/rows';
import type { RowTable } from '~/services/safe-production/ticket/model/RowTable';
import { step, type TicketKind, type TicketStep } from '~/services/safe-production/ticket/model/TicketKind';

import type { notesOf } from './tables';

/** The people of these tickets are picked from the whole organisation. */
export const anyUnit = { anyUnit: true } as const;

export const anyone = <Name extends string>(name: Name, label: string, options?: Parameters<typeof person>[2]) =>
  person(name, label, { ...anyUnit, ...options });

/** Before 终结, most people who have not been chosen are left out of what is sent. */
const omitted = { ...anyUnit, absent: 'omit' } as const;

/** What may have changed while the work went on: its leader, its crew and its end. */
export const changes = [
  ...common.changeOfLeader(anyUnit),
  ...common.changeOfCrew({ separator: ',' }, anyUnit),
  ...common.extension(anyUnit),
] as const;

const earthing = [
  input('yccjdxbh', '已拆除接地线编号', { multiline: true }),
  input('yccjdxzs', '已拆除接地线组数', { numeric: true }),
  input('yccjddzbh', '已拉开接地刀闸编号', { numeric: true }),
  input('yccjddzzs', '已拉开接地刀闸副数', { numeric: true }),
  input('wccjdxbh', '未拆除接地线编号', { multiline: true }),
  input('wccjdxzs', '未拆除接地线组数', { numeric: true }),
  input('wccjddzbh', '未拉开接地刀闸编号', { numeric: true }),
  input('wccjddzzs', '未拉开接地刀闸副数', { numeric: true }),
] as const;

const noEarthing = Object.fromEntries(earthing.map(({ name }) => [name, name.endsWith('zs') ? '0' : '无']));

/** A step, written in snake case, as a kind spells it. The PV service has kept `wg_time`. */
function spelled(keys: TicketKind['keys'], { rows = [], fill = {}, rules = [], ...rest }: TicketStep): TicketStep {
  const key = (name: string) => (name === 'wg_time' ? name : keyOf({ keys }, name));
  return {
    ...rest,
    rows: rows.map(row => ('name' in row ? { ...row, name: key(row.name), ...(row.type === 'phone' && { of: key(row.of) }) } : row)),
    fill: mapKeys(fill, (_, name) => key(String(name))),
    rules: rules.map(([name, ...said]) => [key(name), ...said]),
  };
}

interface StationSteps {
  /** Said when the time of receipt is missing. */
  received: string;
  attachments: TicketRow;
  notes: ReturnType<typeof notesOf>;
  periods: RowTable;
}

const inSnakeCase = ({ received, attachments, notes: { notes, supplements }, periods }: StationSteps) => ({
  qf: step({
    title: '签发',
    rows: [
      ...common.issuer(omitted),
      table(notes),
      person('tjjsr', '提交审核人', omitted),
      common.issueResult,
      person('qf_hqr', '会签人', omitted),
      time('qf_hq_time', '会签时间'),
      attachments,
    ],
    fill: common.issuerFill,
    rules: [...common.issuerRules(received), ['tjjsr', '提交审核人必填'], ['qf_result', '签发结果必填']],
  }),
  js: common.receiving('审核', received, attachments, omitted),
  xk: step({
    title: '许可',
    rows: [
      ...common.permitter('许可人', omitted),
      table(notes),
      table(supplements),
      common.permitResult,
      person('xk_gzfzr', '工作负责人', omitted),
      anyone('xk_tjzjr', '提交终结人'),
      attachments,
    ],
    fill: { xk_sdgzp_time: now, xkr: me, xk_gzfzr: me, xk_time: now },
    rules: [...common.permitRules(received), ['xk_tjzjr', '提交终结人必填']],
  }),
  zj: step({
    title: '终结',
    rows: [
      section('工作班：'),
      pickOrType('zj_gzbry_name', '工作班人员'),
      ...changes,
      table(periods),
      ...common.endOfWork(anyUnit),
      section('工作票终结'),
      ...earthing,
      anyone('zj_gzxkr', '工作许可人'),
      time('gzpzj_time', '终结时间：'),
      attachments,
      ...common.remarks(anyUnit),
    ],
    fill: { is_jbsdtj: yes, wg_gzfzr: me, wg_gzqfr: me, wg_gzxkr: me, ...noEarthing, zj_gzxkr: me, gzpzj_time: now },
    rules: [
      ['zj_gzbry_name', '工作班人员必填'],
      ['wg_time', '完工时间必填', { on: 'send' }],
      ['is_jbsdtj', '是否具备送电条件必填'],
      ['wg_gzfzr', '工作负责人必填'],
      ['wg_gzxkr', '工作许可人必填'],
      ['wg_gzqfr', '工作票签发人必填'],
      ['zj_gzxkr', '工作许可人必填'],
      ['wccjdxzs', '未拆除接地线组数必填'],
      ['wccjddzzs', '未拉开接地刀闸副数必填'],
      ['yccjddzzs', '已拉开接地刀闸副数必填'],
      ['yccjdxzs', '已拆除接地线组数必填'],
      ['gzpzj_time', '终结时间必填'],
    ],
  }),
});

/** The four steps of a first-kind ticket, in a substation or a PV station. */
export const stationSteps = ({ keys, ...parts }: StationSteps & Pick<TicketKind, 'keys'>) =>
  mapValues(inSnakeCase(parts), one => spelled(keys, one));
