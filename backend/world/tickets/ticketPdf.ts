/*
 * Turns a ticket into the blocks of a printable document. `ticketPdf` lays the kind's constants
 * over the record, picks the tabs and steps to print, and lets `withDraft` add what the draft
 * alone shows. `blocksOf` then walks through the rows of a part in order and makes grids of
 * fields, tables and lines of text. The record and the kind are read and copied, not changed.
 */
import { differenceBy } from 'es-toolkit';

import { pairOf, rowsAt } from '~/core/ticket/model/formOf';
import { DRAFT, keyOf, textOf } from '~/core/ticket/model/names';
import type { FieldRow, TicketRow } from '~/core/ticket/model/rows';
import { isTicked, POSITION, type RowTable } from '~/core/ticket/model/RowTable';
import type { TicketKind, TicketTab } from '~/core/ticket/model/TicketKind';

import type { PdfBlock, PdfContent } from '../pdf';
import type { TicketFields, Tickets } from './defineTickets';
import { rowsOf, tablesIn } from './ticketRows';

/**
 * Takes off one full-width colon at the end; a row without a label gives an empty string.
 */
const bare = (label = '') => label.replace(/：$/, '');

function valueOf(kind: TicketKind, row: FieldRow, ticket: TicketFields) {
  const value = ticket[row.name];
  // Pictures are printed as a count, such as `3 张`, and an empty list as nothing.
  if (row.type === 'images') return Array.isArray(value) && value.length > 0 ? `${value.length} 张` : '';
  const name = pairOf(kind, row)?.name ?? row.name;
  if (typeof name === 'string') return textOf(ticket[name]);
  // Here the name is a pair of words for yes and no. '1' gives the first and another filled value,
  // such as '0', the second; an unanswered field stays blank instead of reading as no.
  return value ? name[value === '1' ? 'yes' : 'no'] : '';
}

/**
 * A group of the table becomes a block of its own, with its title as a text before it. Where a
 * group has no `holds`, `Boolean` stands in and lets its rows through, since a row is an object.
 */
const tableBlocks = (table: RowTable, ticket: TicketFields) =>
  table.groups.flatMap(({ title, filter, holds = Boolean, columns }): PdfBlock[] => [
    ...(title && table.looks !== 'notes' ? [{ text: title }] : []),
    {
      columns: columns.map(([caption]) => caption),
      widths: columns.map(([, , share]) => (typeof share === 'number' ? share : 1)),
      rows: rowsOf(ticket, table, filter)
        .filter(holds)
        .map((row, at) =>
          columns.map(([, field, , looks]) => {
            if (looks === 'box') return isTicked(row, field) ? '是' : '否';
            // `at` is counted after both filters, so the printed numbers run 1, 2, 3 without gaps
            // within a group.
            return field === POSITION ? at + 1 : textOf(row[field]);
          }),
        ),
    },
  ]);

function blocksOf(kind: TicketKind, rows: readonly TicketRow[], ticket: TicketFields) {
  const blocks: PdfBlock[] = [];
  let grid: [string, string][] | undefined;
  for (const row of rows) {
    if ('name' in row && !('above' in row && row.above)) {
      // The block and `grid` share one array, so the pairs pushed below land in the block that is
      // already in the list.
      if (!grid) blocks.push({ fields: (grid = []) });
      grid.push([bare(row.label), valueOf(kind, row, ticket)]);
      continue;
    }
    // Ends the running grid. Without this, fields that follow a table would be added to the grid
    // above it and lose their place.
    grid = undefined;
    if (row.type === 'table') blocks.push(...tableBlocks(row.table, ticket));
    else if ('name' in row) blocks.push({ columns: [bare(row.label)], rows: [[valueOf(kind, row, ticket)]] });
    else if ('label' in row && row.label) blocks.push({ text: row.label });
  }
  return blocks;
}

/** What only the draft shows would be missing on paper: its other rows, and its other columns of a table. */
function withDraft(kind: TicketKind, parts: readonly TicketTab[]): readonly TicketTab[] {
  const draft = kind.steps[DRAFT];
  if (!draft?.draftTabs) return parts;
  const printed = parts.flatMap(({ rows }) => rows);
  const fieldOf = (row: TicketRow) => ('name' in row ? (pairOf(kind, row)?.name ?? row.name) : undefined);
  // Rows are matched by the field they show, after pairing, so a draft row counts as printed if
  // another row shows the same field. Rows without a name have nothing to fill in and are dropped.
  const rest = differenceBy(draft.rows ?? [], printed, fieldOf).filter(row => 'name' in row);

  const drafted = tablesIn(rowsAt(kind, DRAFT, draft));
  const widened = (row: TicketRow): TicketRow => {
    if (row.type !== 'table') return row;
    // Takes the first group of the draft's table with the same `of`, and from it the plain
    // columns; the row number is left out.
    const more = drafted
      .flatMap(({ of, groups }) => (of === row.table.of ? (groups[0]?.columns ?? []) : []))
      .filter(([, field, , looks]) => !looks && field !== 'order_no');
    const groups = row.table.groups.map(group => ({
      ...group,
      columns: [...differenceBy(more, group.columns, ([, field]) => field), ...group.columns],
    }));
    return { ...row, table: { ...row.table, groups } };
  };
  const all = parts.map(part => ({ ...part, rows: part.rows.map(widened) }));
  // The extra part goes between the kind's tabs and its steps: with two tabs it lands at index 2.
  return rest.length > 0 ? all.toSpliced(kind.tabs?.length ?? 0, 0, { title: draft.title, rows: rest }) : all;
}

/** A ticket on paper: the rows of its tabs and of every step, but one that it has been led past. */
export function ticketPdf({ kind, title, isOnRoad }: Tickets, record: TicketFields): PdfContent {
  const ticket = { ...record, ...kind.constants };
  // A step off the road is still printed if the record holds a result for it, so a verdict given
  // before the ticket changed course is not lost.
  const steps = Object.entries(kind.steps)
    .filter(([code, { draftTabs }]) => !draftTabs && (isOnRoad(code) || record[keyOf(kind, `${code}_result`)]))
    .map(([, { title: name, rows = [] }]) => ({ title: name, rows }));
  const parts = withDraft(kind, [...(kind.tabs ?? []), ...steps]);
  return {
    title,
    subtitle: `编号：${textOf(record[keyOf(kind, 'task_no')])}　当前环节：${textOf(record.statusName)}`,
    blocks: parts.flatMap(({ title: heading, rows }) => [{ heading }, ...blocksOf(kind, rows, ticket)]),
  };
}
