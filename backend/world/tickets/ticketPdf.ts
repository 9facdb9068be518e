import { pairOf } from '~/services/safe-production/ticket/model/formOf';
import { keyOf, textOf } from '~/services/safe-production/ticket/model/names';
import type { FieldRow, TicketRow } from '~/services/safe-production/ticket/model/rows';
import { POSITION, type RowTable } from '~/services/safe-production/ticket/model/RowTable';
import type { TicketKind } from '~/services/safe-production/ticket/model/TicketKind';

import type { PdfBlock, PdfContent } from '../pdf';
import type { TicketFields, Tickets } from './defineTickets';
import { rowsOf } from './ticketRows';

const bare = (label = '') => label.replace(/：$/, '');

function valueOf(kind: TicketKind, row: FieldRow, ticket: TicketFields) {
  const value = ticket[row.name];
  if (row.type === 'images') return Array.isArray(value) && value.length > 0 ? `${value.length} 张` : '';
  const name = pairOf(kind, row)?.name ?? row.name;
  if (typeof name === 'string') return textOf(ticket[name]);
  return value ? name[value === '1' ? 'yes' : 'no'] : '';
}

const tableBlocks = (table: RowTable, ticket: TicketFields) =>
  table.groups.flatMap(({ title, filter, holds = Boolean, columns }): PdfBlock[] => [
    ...(title && table.looks !== 'notes' ? [{ text: title }] : []),
    {
      columns: columns.map(([caption]) => caption),
      widths: columns.map(([, , share]) => share),
      rows: rowsOf(ticket, table, filter)
        .filter(holds)
        .map((row, at) =>
          columns.map(([, field, , looks]) => {
            if (looks === 'box') return row[field] === '1' ? '是' : '否';
            return field === POSITION ? at + 1 : textOf(row[field]);
          }),
        ),
    },
  ]);

function blocksOf(kind: TicketKind, rows: readonly TicketRow[], ticket: TicketFields) {
  const blocks: PdfBlock[] = [];
  let grid: [string, string][] | undefined;
  for (const row of rows) {
    if (row.type === 'plain') continue;
    if ('name' in row && !('above' in row && row.above)) {
      if (!grid) blocks.push({ fields: (grid = []) });
      grid.push([bare(row.label), valueOf(kind, row, ticket)]);
      continue;
    }
    grid = undefined;
    if (row.type === 'table') blocks.push(...tableBlocks(row.table, ticket));
    else if ('name' in row) blocks.push({ columns: [bare(row.label)], rows: [[valueOf(kind, row, ticket)]] });
    else if (row.label) blocks.push({ text: row.label });
  }
  return blocks;
}

/** A ticket on paper: the rows of its tabs and of every step after the draft. */
export function ticketPdf({ kind, title }: Tickets, record: TicketFields): PdfContent {
  const ticket = { ...record, ...kind.constants };
  const parts = [...(kind.tabs ?? []), ...Object.values(kind.steps).filter(({ draftTabs }) => !draftTabs)];
  return {
    title,
    subtitle: `编号：${textOf(record[keyOf(kind, 'task_no')])}　当前环节：${textOf(record.statusName)}`,
    blocks: parts.flatMap(({ title: heading, rows = [] }) => [{ heading }, ...blocksOf(kind, rows, ticket)]),
  };
}
