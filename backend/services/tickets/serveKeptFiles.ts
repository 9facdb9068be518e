/*
 * Lists, uploads and deletes the attachments of tickets whose rows of type `kept` name a path for
 * their files. Kinds that share a path share its three endpoints, and each request finds its kind
 * by the ticket's uuid. The files themselves are rows of a table called `files`.
 */
import { uniq } from 'es-toolkit';

import type { RowTable } from '~/core/ticket/model/RowTable';

import { refuse, type Call } from '../../answer';
import { list, micro, simple } from '../../micro';
import type { Tickets } from '../../world/tickets/defineTickets';
import { allRowsOf, deleteRows, rowsOf, saveRow } from '../../world/tickets/ticketRows';
import { storeUpload } from '../objectStorage';

/** A ticket's files lie among its tables, each as its `attachUrl` and `fileName`. */
const files: RowTable = { of: 'files', keys: 'camel', groups: [] };

function serveAt(path: string, kinds: readonly Tickets[]): void {
  // A kind answers for the ticket if `mayActOn` gives anything but undefined. A `false` counts
  // too, so this finds the kind and doesn't check the right to act.
  const keeperOf = ({ text, user }: Call) =>
    kinds.find(({ mayActOn }) => mayActOn(text('uuid'), user) !== undefined) ?? refuse('记录不存在');

  micro.get(`${path}/list`, call => {
    const { record } = keeperOf(call).get(call.text('uuid'), call.user);
    return list(rowsOf(record, files).map(({ uuid, attachUrl, fileName }) => ({ uuid, ywUuid: record.uuid, attachUrl, fileName })));
  });
  micro.post(`${path}/upload`, async call => {
    const { args, text, user } = call;
    const tickets = keeperOf(call);
    // Called before the file is stored, so that a refusal here leaves no stray upload behind.
    tickets.inHandOf(text('uuid'), user);
    const attachUrl = await storeUpload(args.uploadFile instanceof File ? args.uploadFile : refuse('缺少附件'));
    saveRow(tickets, files, text('uuid'), { attachUrl, fileName: text('fileName') }, user);
    return simple('上传成功');
  });
  micro.post(`${path}/delete`, call => {
    // Needs two ids: `uuid` names the ticket and so its kind, `attachmentUuid` the row to delete.
    deleteRows(keeperOf(call), files, [call.text('attachmentUuid')], call.user);
    return simple('删除成功');
  });
}

const placesOf = ({ kind }: Tickets) => allRowsOf(kind).flatMap(row => (row.type === 'kept' ? row.files.path : []));

/** Answers for the attachments of the kinds that don't hold their addresses in their records. Two may keep them in one place. */
export function serveKeptFiles(kinds: readonly Tickets[]): void {
  // Each path is served once, with all the kinds that name it.
  for (const path of uniq(kinds.flatMap(placesOf))) {
    const keepers = kinds.filter(tickets => placesOf(tickets).includes(path));
    serveAt(path.slice(1), keepers);
  }
}
