import { z } from 'zod';

import { endpoint, type Endpoint, type Take } from '~/core/api/endpoint';
import { ifNothingFound } from '~/core/api/ifNothingFound';
import { listIn } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { assertDataStatus, entity, plain, result, status, usableList, withRecord } from '~/core/api/takes';

import { FlawBean } from './flawBean';

export interface FlawPage {
  start: number;
  limit: number;
  /** Only those of one device, in the distribution line. */
  assetId?: string | number;
  /** Only those of one unit, in the PV line. */
  orgNo?: string;
}

/** The calls of one business line. */
export interface FlawCalls {
  list: Endpoint<FlawPage, FlawBean[]>;
  detail: Endpoint<string, FlawBean>;
  save: Endpoint<FlawBean, FlawBean>;
  send: Endpoint<FlawBean, FlawBean>;
}

const Stored = FlawBean.refine(({ uuid }) => uuid);

const PDM = 'pdm-microservice-business/pdm/flaw';

const distributionWrite = (method: string) =>
  endpoint<FlawBean, FlawBean>({
    name: `flaw-${method}`,
    via: 'olderMicro',
    path: `${PDM}/${method}`,
    writes: true,
    take: withRecord(entity(Stored)),
  });

export const distributionCalls: FlawCalls = {
  list: endpoint({
    name: 'flaw-list',
    via: 'olderMicro',
    method: 'get',
    path: `${PDM}/pagelist`,
    // The service's `page` is the offset.
    send: ({ assetId, start, limit }: FlawPage) => ({ query: { assetId, results: limit, page: start } }),
    take: usableList(FlawBean),
    recover: ifNothingFound([]),
  }),
  detail: endpoint({
    name: 'flaw-detail',
    via: 'olderMicro',
    method: 'get',
    path: `${PDM}/get`,
    send: (uuid: string) => ({ query: { uuid } }),
    take: entity(Stored),
  }),
  save: distributionWrite('save'),
  send: distributionWrite('send'),
};

const Rows = listIn('result', FlawBean);
const Detail = z.union([
  z.object({ entity: Stored }).transform(reply => reply.entity),
  z.object({ result: Stored }).transform(reply => reply.result),
]);

function callsOf(service: string, name: string, takeRows: Take<FlawBean[]>): FlawCalls {
  const row = (method: string) => restRow(`/QVZ/${service}/${method}`);
  const write = (verb: string) =>
    endpoint({
      ...row(verb + name),
      send: (flawBean: FlawBean) => ({ json: { flawBean } }),
      writes: true,
      take: withRecord(result(0, Stored)),
    });
  return {
    list: endpoint({
      ...row(`query${name}Info`),
      send: ({ start, limit, orgNo }: FlawPage) => ({ json: { start, limit, subburo: orgNo } }),
      take: takeRows,
    }),
    detail: endpoint({ ...row(`query${name}Detail`), send: (uuid: string) => ({ json: { uuid } }), take: plain(Detail) }),
    save: write('save'),
    send: write('send'),
  };
}

export const safeProductionCalls = callsOf('aqscFlaw', 'AqscFlaw', status(0, Rows));
export const standardCalls = callsOf('sqscFlaw', 'SqscFlaw', status(0, Rows));
export const pvCalls = callsOf('sqgfFlaw', 'SqgfFlaw', reply => plain(Rows)(assertDataStatus('0')(reply)));
