import { memoize } from 'es-toolkit';
import { z, type ZodType } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { formBody } from '~/core/api/formBody';
import { ifNothingFound } from '~/core/api/ifNothingFound';
import { fields, listOf as usableRowsOf } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { addresses, text } from '~/core/workflow/fieldSchemas';
import type { Range } from '~/core/workflow/useShelvedPages';

import { carriedBy, mannerOf } from './manners';
import { pathsOf, tablePathsOf } from './model/names';
import type { Site } from './model/rows';
import type { RowTable } from './model/RowTable';
import type { TicketKind, TicketRecord } from './model/TicketKind';

const AnyRecord = z.looseObject({ uuid: text, status: text, attachUrl: addresses });
const readList = plain(z.array(AnyRecord));

/** Null is an empty list. Of none at all only some services mean the same. */
const listFrom = (found?: TicketRecord[] | null, mayBeLacking = false) =>
  found ?? (found === null || mayBeLacking ? [] : readList(undefined));

const recordOf = ({ codes }: TicketKind): ZodType<TicketRecord> => (codes ? AnyRecord.extend(fields(text, ...codes)) : AnyRecord);
export const storedRecordOf = memoize((kind: TicketKind) => recordOf(kind).refine(({ uuid }) => Boolean(uuid)));

/** A reply without `uuid` is no ticket, unless it is the beginning of a new draft. */
export function detailOf(kind: TicketKind, { isNew = false } = {}) {
  const { via, send, record } = mannerOf(kind);
  const path = pathsOf(kind).detail;
  return endpoint<object, TicketRecord>({
    name: path,
    via,
    path,
    send,
    ...carriedBy(kind.carriers?.detail),
    take: record(isNew ? recordOf(kind) : storedRecordOf(kind)),
  });
}

export function listOf(kind: TicketKind) {
  const { via, list } = mannerOf(kind);
  const { method, send } = { ...mannerOf(kind), ...carriedBy(kind.carriers?.list) };
  const path = pathsOf(kind).list;
  const rangeOf = ({ start, limit }: Range) => (kind.pagesBy ? { pageNo: Math.floor(start / limit), pageSize: limit } : { start, limit });
  return endpoint<Range, readonly TicketRecord[]>({
    name: path,
    via,
    path,
    method,
    send: ({ start, limit, ...filter }) => send({ ...rangeOf({ start, limit }), ...filter }),
    take: reply => listFrom(list(recordOf(kind))(reply), kind.mayLackList),
    recover: ifNothingFound([]),
  });
}

export function rowsOf(kind: TicketKind, table: RowTable) {
  const { via, send, list } = mannerOf(kind);
  const path = tablePathsOf(kind, table).list;
  const take = (reply: unknown) => listFrom(list(AnyRecord)(reply), !table.needsList);
  return endpoint<object, readonly TicketRecord[]>({
    name: path,
    via,
    path,
    send,
    ...carriedBy(table.carriers?.list),
    take,
    recover: ifNothingFound([]),
  });
}

/** Any write of a kind. It gives the reply, once that has passed `check`. */
export function writeOf(kind: TicketKind, path: string, failure = '保存失败', check = mannerOf(kind).check) {
  const { via, send } = mannerOf(kind);
  const take = (reply: unknown) => {
    check(reply, failure);
    return reply;
  };
  return endpoint<object, unknown>({ name: path, via, path, send, writes: true, take });
}

/** The same for a row of a table. */
export const rowWriteOf = (kind: TicketKind, table: RowTable, method: 'save' | 'remove', failure?: string) => ({
  ...writeOf({ ...kind, manner: table.manner ?? kind.manner }, tablePathsOf(kind, table)[method], failure),
  ...carriedBy(table.carriers?.[method]),
});

const stationPaths: Record<Site, string> = {
  Substation: 'aqsc-czp-microservice-business/aqsc/czp/getSubStationList',
  line: 'aqsc-czp-microservice-business/aqsc/czp/querySDLineList',
  feeder: 'ptm-microservice-business/ptm/common/getLineList',
};

/** The substations or lines of a unit. */
export const getStations = endpoint({
  name: 'ticket-stations',
  via: 'olderMicro',
  path: ({ site }: { site: Site; orgNo: string }) => stationPaths[site],
  send: ({ orgNo }) => ({ body: formBody({ orgNo }) }),
  take: plain(usableRowsOf(z.looseObject({ id: text, name: text }))),
});
