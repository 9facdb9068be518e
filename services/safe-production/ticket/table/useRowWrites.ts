import { call } from '~/core/api/call';
import { confirm } from '~/core/device/confirm';
import { asNoticeError, getErrorReason } from '~/core/errors/errorWording';
import { notifyError } from '~/core/kit/errorNotice';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import { writeOf } from '../endpoints';
import { Outcome } from '../manners';
import { tablePathsOf } from '../model/names';
import type { RowGroup, RowTable } from '../model/RowTable';
import type { TicketKind, TicketRecord } from '../model/TicketKind';

type Check = (reply: unknown, failure: string) => void;

const unlessFalse: Check = (reply, failure) => {
  if (!reply || Outcome.parse(reply).result === false) throw asNoticeError(failure);
};
const byCode: Check = (reply, failure) => {
  if (Outcome.parse(reply).code !== 200) throw asNoticeError(failure);
};

interface Write {
  group: RowGroup;
  path: string;
  body: object;
  failure?: string;
  check?: Check;
  onWritten?: () => void;
}

/** The changes of a table's rows. One runs at a time, and it lasts until the rows have been loaded again. */
export function useRowWrites(kind: TicketKind, table: RowTable, ticket: string, reload: (group: RowGroup) => Promise<void>) {
  const { dialog, tick, remove, move, batch, lenient } = table;
  const paths = tablePathsOf(kind, table);
  const saving = { path: paths.save, check: lenient ? unlessFalse : undefined };

  const [write, isWriting] = useOneAtATime(async ({ group, path, body, failure = '保存失败', check, onWritten }: Write) => {
    try {
      await call(writeOf(kind, path, failure, check), body);
    } catch (error) {
      notifyError(error, getErrorReason(error) ? undefined : failure);
      return;
    }
    onWritten?.();
    await reload(group);
  });

  return {
    isWriting,
    save(group: RowGroup, row: TicketRecord, onWritten: () => void) {
      if (dialog) void write({ ...saving, group, body: dialog.body(row, ticket), onWritten });
    },
    addSeveral(group: RowGroup, row: TicketRecord, onWritten: () => void) {
      if (batch) void write({ group, path: batch.path, body: batch.body(row, ticket), check: byCode, onWritten });
    },
    flip(group: RowGroup, row: TicketRecord, field: string) {
      if (tick) void write({ ...saving, group, body: tick({ ...row, [field]: row[field] === '1' ? '0' : '1' }, ticket) });
    },
    move(group: RowGroup, row: TicketRecord, direction: 'up' | 'down') {
      if (move) void write({ group, path: move.path, body: move.body(row, direction), failure: '移动失败', check: byCode });
    },
    async remove(group: RowGroup, row: TicketRecord, position: number) {
      if (!remove || !(await confirm(remove.question(row, position)))) return;
      const rest = remove.rest?.(row);
      const request = rest ? { ...saving, body: rest } : { path: paths.remove, body: { [remove.key ?? 'uuids']: row.uuid } };
      await write({ ...request, group, failure: '删除失败' });
    },
  };
}
