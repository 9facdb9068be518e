/*
 * Finds the tables that a kind of ticket shows, and reads and edits their rows. Reading goes
 * through `rowsOf`, which gives rows their ids and numbers; saving, deleting and moving go through
 * `change`, which edits that same list and files it with `amend`. Ids made from a row's place are
 * thereby stored with the first edit and stay with the row when its place changes.
 */
import { isPlainObject, mapKeys, omitBy } from 'es-toolkit';
import { randomUUID } from 'node:crypto';

import { rowsAt } from '~/core/ticket/model/formOf';
import { keyOf } from '~/core/ticket/model/names';
import type { TicketRow } from '~/core/ticket/model/rows';
import type { RowGroup, RowTable } from '~/core/ticket/model/RowTable';
import type { TicketKind, TicketRecord } from '~/core/ticket/model/TicketKind';

import { refuse } from '../../answer';
import type { User } from '../organisations';
import type { TicketFields, Tickets } from './defineTickets';

export const tablesIn = (rows: readonly TicketRow[]) => rows.flatMap(row => (row.type === 'table' ? [row.table] : []));

export const allRowsOf = (kind: TicketKind) => [
  ...(kind.tabs ?? []).flatMap(({ rows }) => rows),
  ...Object.entries(kind.steps).flatMap(([code, step]) => rowsAt(kind, code, step)),
];

/** Every table that a kind shows; several may be views of the same rows. */
export const tablesOf = (kind: TicketKind) => tablesIn(allRowsOf(kind));

/** The rows that pass a filter, numbered from 1. A demo row has its id from the place where it was made. */
export const rowsOf = (ticket: TicketFields, { of, keys }: RowTable, filter: RowGroup['filter'] = {}): TicketRecord[] =>
  (ticket.tables?.[of] ?? [])
    .map((row, at) => ({ uuid: `${String(ticket.uuid)}-${of}-${at}`, ...row, [keyOf({ keys }, 'base_uuid')]: ticket.uuid }))
    .filter((row: TicketRecord) => Object.entries(filter).every(([field, value]) => row[field] === value))
    .map((row, at) => ({ ...row, [keyOf({ keys }, 'order_no')]: String(at + 1) }));

/**
 * `edit` gets the whole table, unfiltered, and must return all the rows to keep, as its result
 * replaces the old list; the ticket's other tables are carried over. Stored numbers need no care,
 * since `rowsOf` writes them anew at each read.
 */
function change(tickets: Tickets, uuid: string, table: RowTable, user: User, edit: (rows: TicketRecord[]) => TicketRecord[]) {
  const filed = tickets.inHandOf(uuid, user);
  tickets.amend(filed, { tables: { ...filed.record.tables, [table.of]: edit(rowsOf(filed.record, table)) } });
}

/** Without a `uuid` it adds a row. */
export function saveRow(tickets: Tickets, table: RowTable, ticket: string, body: TicketRecord, user: User): void {
  // Nested objects are dropped and the keys put into the table's own spelling, so that a sent
  // field overwrites the stored one instead of standing beside it.
  const sent: TicketRecord = mapKeys(omitBy(body, isPlainObject), (_, key) => keyOf(table, String(key)));
  change(tickets, ticket, table, user, rows => {
    // The new id comes after `sent`, so it also replaces an empty `uuid` from the client.
    if (!sent.uuid) return [...rows, { ...sent, uuid: randomUUID() }];
    if (!rows.some(({ uuid }) => uuid === sent.uuid)) refuse('记录不存在');
    return rows.map(row => (row.uuid === sent.uuid ? { ...row, ...sent } : row));
  });
}

export function deleteRows(tickets: Tickets, table: RowTable, uuids: readonly unknown[], user: User): void {
  const isMeant = ({ uuid }: TicketRecord) => uuids.includes(uuid);
  // No ticket id is passed, so the ticket is the first in the user's list that holds one of the
  // rows. Ids that belong to another ticket are left alone.
  const { record } = tickets.list(user).find(filed => rowsOf(filed.record, table).some(isMeant)) ?? refuse('记录不存在');
  change(tickets, record.uuid, table, user, rows => rows.filter(row => !isMeant(row)));
}

/** A row changes places with its neighbour. */
export function moveRow(tickets: Tickets, table: RowTable, ticket: string, row: { uuid: string; by: 1 | -1 }, user: User): void {
  change(tickets, ticket, table, user, rows => {
    const at = rows.findIndex(({ uuid }) => uuid === row.uuid);
    // The defaults run in order. An unknown row gives index -1 and is refused as missing; the
    // first row moved up finds nothing at -1, nor the last one below it, and is refused as unable
    // to move.
    const [moved = refuse('记录不存在'), other = refuse('不能再移动了')] = [rows[at], rows[at + row.by]];
    // Both `with` calls return copies: in a, b, c, moving a by 1 gives b, a, c.
    return rows.with(at, other).with(at + row.by, moved);
  });
}
