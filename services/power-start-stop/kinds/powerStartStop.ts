import { textOf } from '~/core/ticket/model/names';
import type { CardTexts, TicketKind, TicketRecord } from '~/core/ticket/model/TicketKind';

export const Status = {
  Start: 'pdm_tsdgzp_np',
  Step1: 'pdm_tsdgzp_tdsq',
  Step2: 'pdm_tsdgzp_tdpz',
  Step3: 'pdm_tsdgzp_tdzx',
  Step4: 'pdm_tsdgzp_sdsq',
  Step5: 'pdm_tsdgzp_sdpz',
  Step6: 'pdm_tsdgzp_sdzx',
  Step7: 'pdm_tsdgzp_gd',
  End: 'pdm_tsdgzp_end',
} as const;

/** The code with which the service refuses to switch on what another ticket holds switched off. */
export const STILL_HELD = 60002;

/** To the minute; a text that is no time stays as it is. */
const formatNormalTime = (time: unknown) => textOf(time).replace(/^(\d{4}-\d\d-\d\d \d\d:\d\d).*/, '$1');

const line = (label: string, value: unknown) => (textOf(value) ? label + textOf(value) : undefined);

function cardOf(record: TicketRecord): CardTexts {
  const times = [line('停电时间：', formatNormalTime(record.tdTime)), line('送电时间：', formatNormalTime(record.sdTime))];
  return {
    title: textOf(record.jxdwName),
    lines: [
      line('检修内容：', record.jxnr),
      line('当前处理人：', record.lcclrName),
      line('检修停电设备编号：', record.jxtdsbName),
      line('相关停电设备编号：', record.xgtdsbName),
    ],
    footer: times.filter(Boolean).join('\n') || undefined,
  };
}

const path = '/pdm-microservice-business/pdm/tsdgzp';

/** The ticket that has the supply switched off for maintenance, and on again. Its steps' rows are in `stepRows.ts`. */
export const powerStartStop: TicketKind = {
  kind: '停送电工作票',
  route: 'PowerStartStopDetail',
  draftRoute: 'PowerStartStopDetail',
  path,
  infix: 'Tsdgzp',
  statusPrefix: 'pdm_tsdgzp_',
  manner: 'envelope',
  paths: { list: `${path}/queryTsdgzpList`, detail: `${path}/queryTsdgzpDetail` },
  carriers: { list: 'query', detail: 'query' },
  keys: 'camel',
  // prettier-ignore
  codes: [
    'lcclrId', 'optFlag', 'reFlag', 'sdType',
    'tdpzFlag', 'tdzxFlag', 'sdsqFlag', 'sdpzFlag', 'sdzxFlag', 'lssdsqFlag', 'lssdpzFlag', 'lssdzxFlag',
  ],
  period: 'td',
  card: cardOf,
  steps: {
    tdsq: { title: '停电申请' },
    tdpz: { title: '停电批准' },
    tdzx: { title: '停电执行' },
    sdsq: { title: '送电申请' },
    sdpz: { title: '送电批准' },
    sdzx: { title: '送电执行' },
    gd: { title: '停电归档' },
  },
};
