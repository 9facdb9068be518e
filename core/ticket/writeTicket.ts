import { pick } from 'es-toolkit';
import { z } from 'zod';

import { call } from '~/core/api/call';
import { rowCountOf } from '~/core/api/rowCount';
import { ApiDataSchemeError } from '~/core/errors/errors';
import { asNoticeError } from '~/core/errors/errorWording';
import { text } from '~/core/workflow/fieldSchemas';

import { writeOf } from './endpoints';
import { keyOf, pathsOf } from './model/names';
import { hasOpenBox } from './model/RowTable';
import type { TicketKind, TicketRecord, TicketStep } from './model/TicketKind';
import { loadRows } from './table/useRows';

const Numbered = z.object({ uuid: text, task_no: text }).catch({});

function bodyOf(kind: TicketKind, step: TicketStep, sent: TicketRecord) {
  const { rows = [], body, blanks = [], isSaveAttachment = kind.isSaveAttachment } = step;
  const record: TicketRecord = { ...sent, ...Object.fromEntries(blanks.map(field => [field, sent[field] ?? ''])) };
  const fieldOf = (key: string) => (rows.some(row => 'name' in row && row.name === key) ? key : keyOf(kind, key));
  const fields = typeof body === 'object' ? Object.fromEntries(body.map(key => [key, record[fieldOf(key)]])) : (body?.(record) ?? record);
  if (!isSaveAttachment) return fields;
  return { ...fields, isSaveAttachment: typeof isSaveAttachment === 'string' ? isSaveAttachment : isSaveAttachment(record) };
}

/** Asks the server itself: the table may never have been shown. */
async function checkTicks(kind: TicketKind, { table, message }: NonNullable<TicketStep['ticked']>, ticket: string) {
  for (const group of table.groups) {
    const rows = await loadRows(kind, table, { ticket, filter: group.filter });
    if (hasOpenBox(group, rows)) throw asNoticeError(message);
    if (rowCountOf(rows) > rows.length) throw new ApiDataSchemeError(new Error('A row that may have an open box can not be read'));
  }
}

/** Saves or sends a ticket at one of its steps. It gives what was sent, under the id and number of the reply. */
export async function writeTicket(kind: TicketKind, code: string | undefined, intent: 'save' | 'send', sent: TicketRecord) {
  const step = code && kind.steps[code];
  if (!step) throw asNoticeError('未知的流程状态');
  const { ticked, before } = step;
  if (sent.uuid && ticked && (ticked.on ?? intent) === intent) await checkTicks(kind, ticked, sent.uuid);
  if (sent.uuid && before) await call(writeOf(kind, `${kind.path}/${before.method}`), pick(sent, [...before.fields, 'uuid']));

  const reply = await call(writeOf(kind, pathsOf(kind).write(code, intent)), bodyOf(kind, step, sent));
  const { uuid, task_no: number } = Numbered.parse(reply);
  const record: TicketRecord = { ...sent, ...(uuid && { uuid }), ...(number && { [keyOf(kind, 'task_no')]: number }) };
  return record;
}
