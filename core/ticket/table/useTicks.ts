import { notifyManager } from '@tanstack/react-query';
import { useState } from 'react';

import { call } from '~/core/api/call';
import { LoginOverError, UnknownOutcomeError } from '~/core/errors/errors';
import { getReasonOr } from '~/core/errors/errorWording';
import { useFormInstance } from '~/core/form/Form';
import { notifyError } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { withinLogin } from '~/core/login/loginToken';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';
import { noop } from '~/core/tools/basics';
import { useConstant, useIsShown } from '~/core/tools/reactHooks';
import { readNewest } from '~/core/workflow/useWriteOnNewest';

import { rowWriteOf } from '../endpoints';
import { nameOf } from '../model/names';
import { isTicked, type RowGroup, type RowTable } from '../model/RowTable';
import type { TicketKind, TicketRecord } from '../model/TicketKind';
import { rowNow, rowOf } from './rowNow';
import { inTurn } from './rowTurns';
import type { useRows } from './useRows';

/** What a user has made of a row's boxes. */
interface Ticks {
  group: RowGroup;
  /** As he saw it. */
  row: TicketRecord;
  boxes: TicketRecord;
}

export type TicksByRow = ReadonlyMap<TicketRecord['uuid'], Ticks>;

/** A row as its user sees it: with his ticks that are still on their way. */
export function withTicks(row: TicketRecord, ticks?: TicksByRow) {
  const boxes = ticks?.get(row.uuid)?.boxes;
  return boxes ? { ...row, ...boxes } : row;
}

type Rows = readonly TicketRecord[];

/** Whether the service holds a row's boxes as they were ticked. */
function areHeld({ row, boxes }: Ticks, rows: Rows = []) {
  const now = rowOf(rows, row);
  return now !== undefined && Object.keys(boxes).every(field => isTicked(now, field) === isTicked(boxes, field));
}

const FAILURE = '保存失败';

/** Takes each tick at once, and sends them row by row. Until the service holds it, a box stays as it was, and is marked. */
export function useTicks(kind: TicketKind, table: RowTable, ticket: string, { read, put, lookAgain }: ReturnType<typeof useRows>) {
  const queue = useConstant(() => new Map<TicketRecord['uuid'], Ticks>());
  const [underWay, setUnderWay] = useState<TicksByRow>(new Map());
  const show = () => setUnderWay(new Map(queue));
  const form = useFormInstance();
  const untilLeft = useUntilLeft();
  const isShown = useIsShown();

  /** It may go out long after the tap: what is pressed by then has nothing to do with it. */
  const save = { ...rowWriteOf(kind, table, 'save', FAILURE), background: true };

  /** Writes a row's ticks on what the service holds, and gives the rows as they are then. */
  async function send(ticks: Ticks, justRead: Rows = [], isAgain = false): Promise<Rows | undefined> {
    const { group, row, boxes } = ticks;
    const rows = rowOf(justRead, row) ? justRead : await readNewest(() => read(group));
    // A colleague has ticked it, too, or its user has thought better of it.
    if (areHeld(ticks, rows)) return rows;
    const now = rowNow(rows, row);
    const ticked = { ...now, ...boxes };
    const isAnswered = await call(save, table.tick?.(ticked, ticket, now) ?? ticked).then(
      () => true,
      error => !(error instanceof UnknownOutcomeError) && Promise.reject(error),
    );
    if (isAnswered) put(group, ticked);
    const after = await read(group).catch(() => undefined);
    if (after ? areHeld(ticks, after) : isAnswered) return after;
    if (!isAnswered || isAgain) throw new UnknownOutcomeError();
    // A colleague has written the same row at the same moment.
    return send(ticks, after, true);
  }

  async function sendAll(assertGoesOn: () => void) {
    const failures = new Map<TicketRecord['uuid'], unknown>();
    let rows: Rows | undefined;
    // Also what is added meanwhile.
    for (const [uuid, ticks] of queue) {
      failures.delete(uuid);
      try {
        assertGoesOn();
        rows = await send(ticks, rows);
      } catch (error) {
        failures.set(uuid, error);
        rows = undefined;
        // Those that fail alike are told as one.
        if (isShown.current) notifyError(error, { otherwise: FAILURE, messageKey: getReasonOr(error, FAILURE) });
        if (error instanceof UnknownOutcomeError) void lookAgain(ticks.group);
      }
      // The mark goes once the row is on the screen.
      await new Promise<void>(resolve => notifyManager.schedule(resolve));
      if (queue.get(uuid) === ticks) queue.delete(uuid);
      show();
    }
    // If its user has left meanwhile, he has yet to be told of the last one.
    const failure = [...failures.values()].at(-1);
    if (failure) throw failure;
  }

  return {
    underWay,
    flip(group: RowGroup, row: TicketRecord, field: string) {
      const { uuid } = row;
      const isIdle = queue.size === 0;
      const boxes = { ...queue.get(uuid)?.boxes, [field]: isTicked(withTicks(row, queue), field) ? '0' : '1' };
      // One that is being sent has its turn again.
      queue.delete(uuid);
      queue.set(uuid, { group, row, boxes });
      show();
      if (!isIdle) return;
      const name = nameOf(kind, form.getState().values);
      const work = withinLogin(() => inTurn(ticket, sendAll));
      void untilLeft(work, `${name} ${FAILURE}`).catch(noop);
      work.catch(error => {
        // No form offers them to him again.
        if (error instanceof LoginOverError) Messager.warn(`${name} 有勾选未能保存，请重新登录后核对`, undefined, Messager.LONG);
      });
    },
  };
}
