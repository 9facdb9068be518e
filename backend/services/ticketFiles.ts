import { uniq } from 'es-toolkit';

import type { RowTable } from '~/services/safe-production/ticket/model/RowTable';

import { refuse, type Call } from '../answer';
import { list, micro, simple } from '../micro';
import type { Tickets } from '../world/tickets/defineTickets';
import { allRowsOf, deleteRows, rowsOf, saveRow } from '../world/tickets/ticketRows';
import { storeUpload } from './objectStorage';

/** A ticket's files lie among its tables, each as its `attachUrl` and `fileName`. */
const files: RowTable = { of: 'files', keys: 'camel', groups: [] };

/** By path: two kinds may keep their files in one place. */
const keepers = new Map<string, Tickets[]>();

function serveAt(path: string, kinds: readonly Tickets[]): void {
  const keeperOf = ({ text, user }: Call) =>
    kinds.find(({ mayActOn }) => mayActOn(text('uuid'), user) !== undefined) ?? refuse('记录不存在');

  micro.get(`${path}/list`, call => {
    const { record } = keeperOf(call).get(call.text('uuid'), call.user);
    return list(rowsOf(record, files).map(({ uuid, attachUrl, fileName }) => ({ uuid, ywUuid: record.uuid, attachUrl, fileName })));
  });
  micro.post(`${path}/upload`, async call => {
    const { args, text, user } = call;
    const tickets = keeperOf(call);
    tickets.inHandOf(text('uuid'), user);
    const attachUrl = await storeUpload(args.uploadFile instanceof File ? args.uploadFile : refuse('缺少附件'));
    saveRow(tickets, files, text('uuid'), { attachUrl, fileName: text('fileName') }, user);
    return simple('上传成功');
  });
  micro.post(`${path}/delete`, call => {
    deleteRows(keeperOf(call), files, [call.text('attachmentUuid')], call.user);
    return simple('删除成功');
  });
}

/** Answers for the attachments of a kind that doesn't hold their addresses in its record. */
export function serveKeptFiles(tickets: Tickets): void {
  for (const path of uniq(allRowsOf(tickets.kind).flatMap(row => (row.type === 'kept' ? row.files.path : [])))) {
    const kinds = keepers.get(path) ?? [];
    if (kinds.push(tickets) > 1) continue;
    keepers.set(path, kinds);
    serveAt(path.slice(1), kinds);
  }
}
