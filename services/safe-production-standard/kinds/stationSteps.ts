import { mapKeys, mapValues } from 'es-toolkit';

import { me } from '~/core/workflow/defaults';
import { issuerFill, issuerRules, passed, permitRules, qualified } from '~/services/safe-production/kinds/common';
import { now, yes } from '~/services/safe-production/ticket/model/fills';
import { keyOf } from '~/services/safe-production/ticket/model/names';
import {
  input,
  people,
  person,
  phone,
  pickOrType,
  result,
  section,
  table,
  time,
  type TicketRow,
} from '~/services/safe-production/ticket/model/rows';
import type { RowTable } from '~/services/safe-production/ticket/model/RowTable';
import { step, type TicketKind, type TicketStep } from '~/services/safe-production/ticket/model/TicketKind';

import type { notesOf } from './tables';

/** One user of the whole organisation. */
export const anyone = <Name extends string>(name: Name, label: string, options?: Parameters<typeof person>[2]) =>
  person(name, label, { anyUnit: true, ...options });

const several = <Name extends string>(name: Name, label: string) => people(name, label, { anyUnit: true, separator: ',' });

/** Before 终结, most people who have not been chosen are left out of what is sent. */
const omitted = { absent: 'omit' } as const;

export const changeOfLeader = [
  section('工作负责人变动情况：'),
  anyone('gzpbg_ygzfzr', '原工作负责人'),
  anyone('gzpbg_bggzfzr', '变更工作负责人'),
  time('bg_time', '变更时间'),
  anyone('gzpbg_gzqfr', '工作票签发人'),
] as const;

export const changeOfCrew = [
  section('工作人员变动情况：'),
  several('gzpbg_ygzbry', '原工作班人员'),
  several('gzpbg_bggzbry', '变更工作班人员'),
  time('bg_gzbry_time', '变更时间'),
  anyone('gzpbg_gzfzr', '工作负责人'),
] as const;

export const extension = [
  section('工作延期：'),
  time('yxqyq_time', '工作票延期至'),
  anyone('gzpyq_gzfzr', '工作负责人'),
  time('gzpyq_gzfzr_qr_time', '时间'),
  anyone('gzpyq_gzxkr', '工作许可人'),
  time('gzpyq_gzxkr_qr_time', '时间'),
] as const;

const remarks = [
  section('备注'),
  anyone('bz_zzjhr', '专责监护人'),
  input('bz_fzjh', '负责监护', { multiline: true }),
  input('bz_qtsx', '其他事项', { multiline: true }),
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
      time('qf_sdgzp_time', '收到工作票时间'),
      anyone('qfr', '签发人', omitted),
      time('qf_time', '签发时间'),
      table(notes),
      anyone('tjjsr', '提交审核人', omitted),
      result('qf_result', '签发结果', qualified),
      anyone('qf_hqr', '会签人', omitted),
      time('qf_hq_time', '会签时间'),
      attachments,
    ],
    fill: issuerFill,
    rules: [...issuerRules(received), ['tjjsr', '提交审核人必填'], ['qf_result', '签发结果必填']],
  }),
  js: step({
    title: '审核',
    rows: [
      time('js_sdgzp_time', '收到工作票时间'),
      anyone('jsr', '审核人', omitted),
      time('js_time', '审核时间'),
      result('js_result', '审查结果', qualified),
      anyone('tjxkr', '提交许可人', omitted),
      anyone('js_tzddr', '通知调度', omitted),
      phone('js_tzddr_phone', '手机号', { of: 'js_tzddr' }),
      attachments,
    ],
    fill: { js_sdgzp_time: now, jsr: me, js_time: now },
    rules: [
      ['js_sdgzp_time', received],
      ['jsr', '审核人必填'],
      ['js_time', '审核时间必填'],
      ['js_result', '审核结果必填'],
      ['tjxkr', '提交许可人必填'],
      ['js_tzddr', '通知调度人必填'],
      ['js_tzddr_phone', '通知调度人手机号必填'],
    ],
  }),
  xk: step({
    title: '许可',
    rows: [
      time('xk_sdgzp_time', '收到工作票时间'),
      anyone('xkr', '许可人', omitted),
      time('xk_time', '许可时间'),
      table(notes),
      table(supplements),
      result('xk_result', '许可结果', passed),
      anyone('xk_gzfzr', '工作负责人', omitted),
      anyone('xk_tjzjr', '提交终结人'),
      attachments,
    ],
    fill: { xk_sdgzp_time: now, xkr: me, xk_gzfzr: me, xk_time: now },
    rules: [...permitRules(received), ['xk_tjzjr', '提交终结人必填']],
  }),
  zj: step({
    title: '终结',
    rows: [
      section('工作班：'),
      pickOrType('zj_gzbry_name', '工作班人员'),
      ...changeOfLeader,
      ...changeOfCrew,
      ...extension,
      table(periods),
      section('工作终结'),
      time('wg_time', '完工时间：'),
      result('is_jbsdtj', '是否具备送电条件：', { yes: '具备', no: '不具备', codes: 'AQSC_BDYZGZP_SFJB' }),
      anyone('wg_gzfzr', '工作负责人'),
      anyone('wg_gzxkr', '工作许可人'),
      anyone('wg_gzqfr', '工作票签发人'),
      section('工作票终结'),
      ...earthing,
      anyone('zj_gzxkr', '工作许可人'),
      time('gzpzj_time', '终结时间：'),
      attachments,
      ...remarks,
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
