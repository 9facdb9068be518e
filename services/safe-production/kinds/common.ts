import { capitalize } from 'es-toolkit';

import { now, opened, sameAs } from '~/core/ticket/model/fills';
import { images, input, people, person, phone, result, section, shown, table, time, type TicketRow } from '~/core/ticket/model/rows';
import { step } from '~/core/ticket/model/TicketKind';
import { me } from '~/core/workflow/defaults';

import { workContent } from './tables';

export const PRE_PATH = '/aqsc-gzp-microservice-business/aqsc';

/** The names of a kind whose service calls it by this word. */
export const namedAfter = (word: string, prefix = PRE_PATH) => ({
  path: `${prefix}/${word}`,
  infix: `Aqsc${capitalize(word)}`,
  statusPrefix: `aqsc_${word}_`,
});

/** Served in JSON by the gateway of the rest service; only the PDF comes from the service of the work tickets. */
export function atGateway(word: string, short: string) {
  const { infix, statusPrefix } = namedAfter(word);
  const path = `/rest-service/QVZ/aqsc${short}`;
  const paths = {
    list: `${path}/query${infix}Info`,
    detail: `${path}/queryAqsc${short}Detail`,
    pdf: `${PRE_PATH}/dhgzp/download${infix}Pdf`,
  };
  return { manner: 'gateway', nodesTravel: true, path, infix, statusPrefix, paths } as const;
}

export const WorkDemandType = {
  STATION_FIRST: '变电一种',
  STATION_SECOND: '变电二种',
  CIRCUIT_FIRST: '线路一种',
  CIRCUIT_SECOND: '线路二种',
  FLAME_FIRST: '一级动火',
  FLAME_SECOND: '二级动火',
  ELECTRIC_POWER_REPAIR: '电力事故抢修',
  SEND_WORKER: '派工单',
} as const;

export const qualified = { yes: '合格', no: '不合格', codes: 'AQSC_CZP_QFJG' };
export const passed = { yes: '通过', no: '不通过', codes: 'AQSC_CZP_SCJG' };

export const attachments = images('attachUrl', '附件：');
export const DOUBLE_NAMES = '工作的变、配电站名称及设备双重名称：';

/** The tab "内容" of a ticket that is past its draft. */
export const contentOf = (site: 'substation' | 'sdline', { doubleNames = true, conditions = false } = {}) => ({
  title: '内容',
  rows: [
    shown('org_name', '单位名称'),
    shown('type_name', '工作票种类'),
    shown(`${site}_name`, site === 'sdline' ? '线路' : '变电站/线路'),
    shown('dev_name', '设备'),
    shown('gzfzr_name', '工作负责人（监护人）'),
    shown('jxbz_name', '班组'),
    shown('gzbry_name', '工作班人员（不包括负责人）：'),
    shown('gzbrys', '工作班组人员数：'),
    ...(doubleNames ? [shown('gzscmc', DOUBLE_NAMES, { above: true })] : []),
    table(workContent),
    ...(conditions ? [shown('gztj', '工作条件')] : []),
    shown('jhgz_kssj', '计划工作开始时间'),
    shown('jhgz_jssj', '计划工作结束时间'),
    shown('tjqfr_name', '签发人'),
  ],
});

/** The tab "安全措施" of the second kinds. */
export const precautions = { title: '安全措施', rows: [shown('zysx', '注意事项：')] };

/** The rule of a row, in other words than its label where these are given. */
export const required = <Name extends string>(name: Name, message?: string) => (message ? ([name, message] as const) : name);

/** Among whom the people of a group of rows are picked, and what is sent for nobody. */
type Picking = Parameters<typeof person>[2];

/** How every 签发 begins. */
export const issuer = (options?: Picking) =>
  [time('qf_sdgzp_time', '收到工作票时间'), person('qfr', '签发人', options), time('qf_time', '签发时间')] as const;
export const issuerFill = { qf_sdgzp_time: opened, qfr: me, qf_time: now };
export const issuerRules = (received?: string) => [required('qf_sdgzp_time', received), 'qfr', 'qf_time'] as const;
export const issueResult = result('qf_result', '签发结果', qualified);

/** The step after 签发 in a first-kind ticket of a station. Its rows and messages are worded after its title. */
export const receiving = (title: string, files: TicketRow, options: Picking, received?: string) =>
  step({
    title,
    named: 'tjjsr',
    rows: [
      time('js_sdgzp_time', '收到工作票时间'),
      person('jsr', `${title}人`, options),
      time('js_time', `${title}时间`),
      result('js_result', '审查结果', qualified),
      person('tjxkr', '提交许可人', options),
      person('js_tzddr', '通知调度', options),
      phone('js_tzddr_phone', '手机号', { of: 'js_tzddr' }),
      files,
    ],
    fill: { js_sdgzp_time: opened, jsr: me, js_time: now },
    rules: [
      required('js_sdgzp_time', received),
      'jsr',
      'js_time',
      ['js_result', `${title}结果必填`],
      'tjxkr',
      ['js_tzddr', '通知调度人必填'],
      ['js_tzddr_phone', '通知调度人手机号必填'],
    ],
  });

/** How every 许可 begins. */
export const permitter = (label: string, options?: Picking) =>
  [time('xk_sdgzp_time', '收到工作票时间'), person('xkr', label, options), time('xk_time', '许可时间')] as const;
export const permitterFill = { xk_sdgzp_time: opened, xkr: me, xk_time: now };
export const permitResult = result('xk_result', '许可结果', passed);
export const permitRules = (received?: string) =>
  [required('xk_sdgzp_time', received), ['xkr', '许可人必填'], ['xk_gzfzr', '工作负责人必填'], 'xk_time', 'xk_result'] as const;

// The groups of 终结.

export const crew = [
  section('工作班：'),
  input('zj_wxdfx', '危险点分析：', { multiline: true }),
  people('zj_gzbry', '工作班人员', { typed: true }),
] as const;
export const crewOfDraft = sameAs('gzbry_id', 'gzbry_name');

export const changeOfLeader = (options?: Picking) =>
  [
    section('工作负责人变动情况：'),
    person('gzpbg_ygzfzr', '原工作负责人', options),
    person('gzpbg_bggzfzr', '变更工作负责人', options),
    time('bg_time', '变更时间'),
    person('gzpbg_gzqfr', '工作票签发人', options),
  ] as const;

export const changeOfCrew = (ofCrews: Parameters<typeof people>[2], options?: Picking) =>
  [
    section('工作人员变动情况：'),
    people('gzpbg_ygzbry', '原工作班人员', { ...options, ...ofCrews }),
    people('gzpbg_bggzbry', '变更工作班人员', { ...options, ...ofCrews }),
    time('bg_gzbry_time', '变更时间'),
    person('gzpbg_gzfzr', '工作负责人', options),
  ] as const;

export const extension = (options?: Picking) =>
  [
    section('工作延期：'),
    time('yxqyq_time', '工作票延期至'),
    person('gzpyq_gzfzr', '工作负责人', options),
    time('gzpyq_gzfzr_qr_time', '时间'),
    person('gzpyq_gzxkr', '工作许可人', options),
    time('gzpyq_gzxkr_qr_time', '时间'),
  ] as const;

/** Of a first-kind ticket of a station. */
export const endOfWork = (options?: Picking) =>
  [
    section('工作终结'),
    time('wg_time', '完工时间：'),
    result('is_jbsdtj', '是否具备送电条件：', { yes: '具备', no: '不具备', codes: 'AQSC_BDYZGZP_SFJB' }),
    person('wg_gzfzr', '工作负责人', options),
    person('wg_gzxkr', '工作许可人', options),
    person('wg_gzqfr', '工作票签发人', options),
  ] as const;

/** Of a second-kind one, with all that follows. */
export const endOfTicket = (files: typeof attachments, options?: Picking) =>
  [
    section('工作票终结'),
    time('wg_time', '完工时间'),
    person('wg_gzfzr', '工作负责人', options),
    time('wg_gzfzr_qr_time', '确定时间'),
    person('wg_gzxkr', '工作许可人', options),
    time('wg_gzxkr_qr_time', '确定时间'),
    files,
    section('备注'),
    input('bz', '备注', { multiline: true }),
  ] as const;

export const closingFill = { wccjdxbh: '无', wccjdxzs: '0', wccjddzzs: '0', zj_gzxkr: me, gzpzj_time: now };

export const remarks = (options?: Picking) =>
  [
    section('备注'),
    person('bz_zzjhr', '专责监护人', options),
    input('bz_fzjh', '负责监护', { multiline: true }),
    input('bz_qtsx', '其他事项', { multiline: true }),
  ] as const;
