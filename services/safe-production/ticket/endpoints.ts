import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { formBody } from '~/core/api/formBody';
import { plain } from '~/core/api/takes';
import { addresses, text } from '~/core/workflow/fieldSchemas';
import type { Range } from '~/core/workflow/useShelvedPages';

import { mannerOf } from './manners';
import { pathsOf, tablePathsOf } from './model/names';
import type { Site } from './model/rows';
import type { RowTable } from './model/RowTable';
import type { TicketKind, TicketRecord } from './model/TicketKind';

const AnyRecord = z.looseObject({ uuid: text, status: text, attachUrl: addresses });
const StoredRecord = AnyRecord.refine(({ uuid }) => Boolean(uuid));
const AnyList = z.array(AnyRecord);

/** A reply without `uuid` is no ticket, unless it is the beginning of a new draft. */
export function detailOf(kind: TicketKind, { isNew = false } = {}) {
  const { via, send, record } = mannerOf(kind);
  const path = pathsOf(kind).detail;
  return endpoint<{ flag: number; uuid?: string }, TicketRecord>({
    name: path,
    via,
    path,
    send,
    take: record(isNew ? AnyRecord : StoredRecord),
  });
}

export function listOf(kind: TicketKind) {
  const { via, send, list } = mannerOf(kind);
  const path = pathsOf(kind).list;
  return endpoint<Range, readonly TicketRecord[]>({
    name: path,
    via,
    path,
    send: ({ start, limit, ...filter }) => send({ start, limit, ...filter }),
    take: reply => plain(AnyList)(list(AnyRecord)(reply)),
  });
}

export function rowsOf(kind: TicketKind, table: RowTable) {
  const { via, send, list } = mannerOf(kind);
  const path = tablePathsOf(kind, table).list;
  const take = (reply: unknown) => plain(AnyList)(list(AnyRecord)(reply) ?? (table.needsList ? undefined : []));
  return endpoint<object, readonly TicketRecord[]>({ name: path, via, path, send, take });
}

/** Any write of a kind. It gives the reply, once that has passed `check`. */
export function writeOf(kind: TicketKind, path: string, failure = '保存失败', check = mannerOf(kind).check) {
  const { via, send } = mannerOf(kind);
  const take = (reply: unknown) => {
    check(reply, failure);
    return reply;
  };
  return endpoint<object, unknown>({ name: path, via, path, send, take });
}

/** The substations or lines of a unit. */
export const getStations = endpoint({
  name: 'ticket-stations',
  via: 'olderMicro',
  path: ({ site }: { site: Site; orgNo: string }) =>
    `aqsc-czp-microservice-business/aqsc/czp/${site === 'Substation' ? 'getSubStationList' : 'querySDLineList'}`,
  send: ({ orgNo }) => ({ body: formBody({ orgNo }) }),
  take: plain(z.array(z.looseObject({ id: text, name: text }))),
});
