import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { confirm } from '~/core/device/confirm';
import { asNoticeError } from '~/core/errors/errorWording';
import { notifyError } from '~/core/kit/errorNotice';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import { rowWriteOf, writeOf } from '../endpoints';
import { byCode } from '../manners';
import type { RowGroup, RowTable } from '../model/RowTable';
import type { TicketKind, TicketRecord } from '../model/TicketKind';

interface Write {
  group: RowGroup;
  by: (failure: string) => Endpoint<object, unknown>;
  body: object;
  failure?: string;
  /** The failure is said without its reason. */
  wordless?: boolean;
  onWritten?: () => void;
}

/** The changes of a table's rows. One runs at a time, and it lasts until the rows have been loaded again. */
export function useRowWrites(kind: TicketKind, table: RowTable, ticket: string, reload: (group: RowGroup) => Promise<void>) {
  const { dialog, tick, remove, move, batch } = table;
  const saving = (failure: string) => rowWriteOf(kind, table, 'save', failure);
  const removing = (failure: string) => rowWriteOf(kind, table, 'remove', failure);
  const coded = (path: string) => (failure: string) => writeOf(kind, path, failure, byCode);

  const [write, isWriting] = useOneAtATime(async ({ group, by, body, failure = '保存失败', wordless, onWritten }: Write) => {
    try {
      await call(by(failure), body);
    } catch (error) {
      if (wordless) notifyError(asNoticeError(failure));
      else notifyError(error, { otherwise: failure });
      return;
    }
    onWritten?.();
    await reload(group);
  });

  return {
    isWriting,
    save(group: RowGroup, row: TicketRecord, onWritten: () => void) {
      if (dialog) void write({ group, by: saving, body: dialog.body(row, ticket), onWritten });
    },
    addSeveral(group: RowGroup, row: TicketRecord, onWritten: () => void) {
      if (batch) void write({ group, by: coded(batch.path), body: batch.body(row, ticket), onWritten });
    },
    flip(group: RowGroup, row: TicketRecord, field: string) {
      if (tick) void write({ group, by: saving, body: tick({ ...row, [field]: row[field] === '1' ? '0' : '1' }, ticket, row) });
    },
    move(group: RowGroup, row: TicketRecord, direction: 'up' | 'down') {
      if (move) void write({ group, by: coded(move.path), body: move.body(row, direction), failure: '移动失败', wordless: true });
    },
    async remove(group: RowGroup, row: TicketRecord, position: number) {
      if (!remove || !(await confirm(remove.question(row, position)))) return;
      const rest = remove.rest?.(row);
      const request = rest ? { by: saving, body: rest } : { by: removing, body: { [remove.key ?? 'uuids']: row.uuid } };
      await write({ ...request, group, failure: '删除失败', wordless: remove.wordless });
    },
  };
}
