import { capitalize } from 'es-toolkit';

import type { RowTable } from '~/core/ticket/model/RowTable';
import type { TicketKind } from '~/core/ticket/model/TicketKind';

/** The substation service: form bodies, and replies without an envelope. */
export const PRE_PATH = '/ptm-microservice-business/ptm';
/** The PV station service, which answers in the envelope. */
export const GF_PRE_PATH = '/pvm-microservice-business';

export const WorkDemandType = {
  GF_STATION_FIRST: '光伏一种',
  STATION_FIRST: '变电一种',
  STATION_SECOND: '变电二种',
} as const;

export const OperationDemandType = {
  BACK_BRAKE: '倒闸',
  SAFETY_PRECAUTION: '安全措施',
  BACK_BRAKE_NEW: '倒闸(变电)',
  BACK_BRAKE_NETWORK: '倒闸(配网)',
  BACK_BRAKE_GF: '倒闸(光伏)',
} as const;

/** The names of a kind that the substation service calls by this word. */
export const ofSubstationService = (word: string) => ({
  path: `${PRE_PATH}/${word}`,
  infix: `Ptm${capitalize(word)}`,
  statusPrefix: `ptm_${word}_`,
  mayLackList: true,
});

/** A kind whose methods are parts of the path, as `qf/save`, and whose list goes by page numbers. */
export const byPaths = (path: string) =>
  ({
    path,
    infix: '',
    manner: 'envelope',
    keys: 'camel',
    paths: { list: `${path}/page`, detail: `${path}/init`, write: (step, intent) => `${path}/${step}/${intent}` },
    pagesBy: 'number',
    mayLackList: true,
  }) satisfies Partial<TicketKind>;

/** The same for its rows. They are read by pages of a hundred, unless `pageSize` is given. */
export const rowsByPaths = (path: string, of: string, pageSize?: number) =>
  ({
    of,
    keys: 'camel',
    paths: { list: `${path}/${of}/page`, save: `${path}/${of}/save`, remove: `${path}/${of}/delete` },
    carriers: { list: 'get', remove: 'form' },
    asks: ({ ticket, filter, pageNo, limit }) => ({ baseUuid: ticket, ...filter, pageNo, pageSize: pageSize ?? limit }),
  }) satisfies Partial<RowTable>;

const pvPathOf = (word: string) => `${GF_PRE_PATH}/pvm/${word}`;

/** A kind that the PV station service calls by this word. */
export const ofPvService = (word: string) =>
  ({
    ...byPaths(pvPathOf(word)),
    statusPrefix: `pvm_${word}_`,
    carriers: { list: 'get', detail: 'form' },
    listedWith: { orgNo: '' },
  }) satisfies Partial<TicketKind>;

/** Rows of such a kind. The service's reason for not writing one is not passed on. */
export const pvRows = (word: string, of: string) => ({ ...rowsByPaths(pvPathOf(word), of), manner: 'terse' }) satisfies Partial<RowTable>;
