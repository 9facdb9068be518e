import type { TicketKind } from '~/services/safe-production/ticket/model/TicketKind';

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
  period: 'td',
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
