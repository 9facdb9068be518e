import { isEqual } from 'es-toolkit';

import { useSeenBeside } from '~/core/form/useSeenBeside';
import { requestKeyOf } from '~/core/query/useRequest';

import { rowsOf } from '../endpoints';
import { textOf } from '../model/names';
import { isTicked, type RowTable } from '../model/RowTable';
import type { TicketKind, TicketRecord } from '../model/TicketKind';

/** What a table says, and which of its boxes are ticked. */
const shownIn = ({ groups }: RowTable, rows: readonly TicketRecord[]) => ({
  texts: groups.map(({ holds = Boolean, columns }) =>
    rows.filter(holds).map(row => columns.map(([, field, , looks]) => looks !== 'box' && textOf(row[field]))),
  ),
  ticks: groups.flatMap(({ columns }) =>
    columns.flatMap(([, field, , looks]) =>
      looks === 'box' ? rows.flatMap(row => (isTicked(row, field) ? `${textOf(row.uuid)} ${field}` : [])) : [],
    ),
  ),
});

type Shown = ReturnType<typeof shownIn>;

/** A new tick is no news: whoever sends a ticket may have others tick along with him. One that a colleague has taken back is. */
const isNews = (before: Shown, now?: Shown) => !isEqual(before.texts, now?.texts) || before.ticks.some(tick => !now?.ticks.includes(tick));

/** Stops a send for what others have made of a table's rows. It goes by its title, or else by its `tab`. */
export function useRowNews(kind: TicketKind, table: RowTable, ticket: string, tab: string | undefined, look: () => Promise<unknown>) {
  const [{ title } = {}, ...others] = table.groups;
  const label = others.length === 0 && title ? title.replace('：', '') : tab;
  const shownOf = (rows: TicketRecord[]) => shownIn(table, rows);
  useSeenBeside([...requestKeyOf(rowsOf(kind, table)), { ticket }], shownOf, { label, isNews, look });
}
