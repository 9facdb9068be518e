/*
 * Registers the answers for the tables of a ticket kind, in the reply manner that `servingOf`
 * picks. Tables with the same `of` share one list, save and remove handler, and the request's
 * arguments then choose the group of rows. Two further passes add the batch and move paths, for
 * the tables that have them.
 */
import { uniqBy } from 'es-toolkit';

import { tablePathsOf, textOf } from '~/core/ticket/model/names';
import { MoveType } from '~/core/ticket/model/RowTable';

import type { Call } from '../../answer';
import type { Tickets } from '../../world/tickets/defineTickets';
import { deleteRows, moveRow, rowsOf, saveRow, tablesOf } from '../../world/tickets/ticketRows';
import { servingOf } from './servingOf';

/** Answers for the rows that a kind keeps beside its record. */
export function serveTables(tickets: Tickets): void {
  const { kind } = tickets;
  const serve = servingOf(kind);
  for (const table of uniqBy(tablesOf(kind), ({ of }) => of)) {
    const paths = tablePathsOf(kind, table);
    // The camel-case argument wins, and the one with an underscore counts only when the first is
    // empty.
    const ticketOf = ({ args, text }: Call) => textOf(args.baseUuid) || text('base_uuid');
    // The first group whose whole filter matches wins, so the order of groups counts: one without
    // a filter matches every request. With no match the filter stays undefined.
    serve.list(
      paths.list,
      call => {
        // The PV service calls its one filter `type`.
        const { filter } =
          table.groups.find(group =>
            Object.entries(group.filter ?? {}).every(([key, value]) => (call.args[key] ?? call.args.type) === value),
          ) ?? {};
        return rowsOf(tickets.get(ticketOf(call), call.user).record, table, filter);
      },
      table.carriers?.list,
    );
    serve.write(paths.save, call => saveRow(tickets, table, ticketOf(call), call.args, call.user));
    // Several ids come joined by commas: `a,b` deletes two rows.
    serve.write(paths.remove, ({ args, text, user }) => deleteRows(tickets, table, (textOf(args.uuid) || text('uuids')).split(','), user));
  }
  for (const table of tablesOf(kind)) {
    if (!table.batch) continue;
    const { field } = table.batch.input;
    serve.write(table.batch.path, ({ text, user }) => {
      // Blank lines are dropped, so `A\n\nB` saves two rows.
      const lines = text(`batch_${field}`).split('\n').filter(Boolean);
      for (const line of lines) saveRow(tickets, table, text('base_uuid'), { [field]: line }, user);
      return { code: 200 };
    });
  }
  // All tables without a move share the key undefined, so one of them is left, which the next line
  // skips.
  for (const table of uniqBy(tablesOf(kind), ({ move }) => move?.path)) {
    if (!table.move) continue;
    serve.write(table.move.path, ({ text, user }) => {
      // Any `moveType` other than up moves the row down by one.
      moveRow(tickets, table, text('baseUuid'), { uuid: text('uuid'), by: text('moveType') === MoveType.up ? -1 : 1 }, user);
      return { code: 200 };
    });
  }
}
