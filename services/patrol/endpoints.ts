import { z } from 'zod';

import { endpoint, type Endpoint, type Take } from '~/core/api/endpoint';
import { ifNothingFound } from '~/core/api/ifNothingFound';
import { listOf, rowsOf } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { acknowledged, assertDataStatus, entity, plain, status, usableList } from '~/core/api/takes';
import { CustomApiError } from '~/core/errors/errors';
import { text } from '~/core/workflow/fieldSchemas';

import { CheckItem, PatrolTaskRecord, type PatrolCheckInRecord } from './records';

export interface PatrolPage {
  start: number;
  limit: number;
  /** The code of a type of patrols; the empty text for all. */
  filter: string;
  /** Only those of one organisation, in the DN line. */
  subburo?: string;
}

/** The calls of one business line. */
export interface PatrolCalls {
  list: Endpoint<PatrolPage, PatrolTaskRecord[]>;
  detail: Endpoint<string, PatrolTaskRecord>;
  save: Endpoint<PatrolTaskRecord, unknown>;
  send: Endpoint<PatrolTaskRecord, unknown>;
}

const PDM = 'pdm-microservice-business/pdm/tour';

const distributionWrite = (method: string) =>
  endpoint<PatrolTaskRecord, unknown>({
    name: `patrol-${method}`,
    via: 'olderMicro',
    path: `${PDM}/${method}`,
    writes: true,
    take: acknowledged(),
  });

export const distributionCalls: PatrolCalls = {
  list: endpoint({
    name: 'patrol-list',
    via: 'olderMicro',
    method: 'get',
    path: `${PDM}/pageList`,
    send: ({ start, limit, filter }: PatrolPage) => ({
      query: { pageNum: Math.floor(start / limit), pageSize: limit, tourProperty: filter || undefined },
    }),
    take: usableList(PatrolTaskRecord),
    recover: ifNothingFound([]),
  }),
  detail: endpoint({
    name: 'patrol-detail',
    via: 'olderMicro',
    method: 'get',
    path: `${PDM}/get`,
    send: (taskUuid: string) => ({ query: { taskUuid } }),
    take: entity(PatrolTaskRecord),
  }),
  save: distributionWrite('save'),
  send: distributionWrite('send'),
};

/** One operation of a service that has them all behind one path. */
const operation = <Args, Reply>(
  service: string,
  invokemethod: string,
  bodyOf: (args: Args) => object,
  take: Take<Reply>,
  name = invokemethod,
) =>
  endpoint<Args, Reply>({
    ...restRow(`/newenergy/${service}`),
    name: `${service}-${name}`,
    send: args => ({ json: { invokemethod, ...bodyOf(args) } }),
    take,
  });

const Tasks = z.object({ message: text, tourtaskinfo: rowsOf(PatrolTaskRecord).nullish() });
type TakeTasks = Take<z.infer<typeof Tasks>>;

function callsOf(service: string, takeTasks: TakeTasks, allTypes: '' | undefined): PatrolCalls {
  const write = (method: string) => ({
    ...operation(service, method, (result: PatrolTaskRecord) => ({ result }), status(1, z.unknown())),
    writes: true,
  });
  return {
    list: operation(
      service,
      'queryTourTaskInfo',
      ({ filter, ...page }: PatrolPage) => ({ ...page, xsxz: filter || allTypes }),
      reply => takeTasks(reply).tourtaskinfo ?? [],
    ),
    detail: operation(
      service,
      'queryTourTaskInfo',
      (uuid: string) => ({ uuid }),
      reply => {
        const { tourtaskinfo, message } = takeTasks(reply);
        if (!tourtaskinfo?.[0]) throw new CustomApiError(message ?? '');
        return tourtaskinfo[0];
      },
      'detail',
    ),
    save: write('saveTourTask'),
    send: write('sendTourTask'),
  };
}

const atNumberOne: TakeTasks = status(1, Tasks);
const readingAsOne: TakeTasks = reply => plain(Tasks)(assertDataStatus(1)(reply));

export const safeProductionCalls = callsOf('aqscxs', atNumberOne, '');
export const standardCalls = callsOf('ptmxs', atNumberOne, '');
export const pvCalls = callsOf('pvxs', readingAsOne, undefined);
export const dnCalls = callsOf('dnpxs', readingAsOne, undefined);

export const checkInAt = (service: string) => ({
  ...operation(service, 'saveScanAndNFCRecord', (scanornfcdata: PatrolCheckInRecord) => ({ scanornfcdata }), assertDataStatus(1)),
  writes: true,
});

const Catalogue = z.object({ defaultTourDevs: rowsOf(z.object({ name: text, children: listOf(CheckItem) })).nullish() });

export const getTourItems = operation(
  'dnpxs',
  'getTourItems',
  (_: undefined) => ({}),
  reply => {
    const { defaultTourDevs: groups } = plain(Catalogue)(reply);
    // The groups may come without a `status`. A reply with neither must not pass for "nothing to check".
    if (groups === undefined) assertDataStatus(1)(reply);
    return groups ?? [];
  },
);
