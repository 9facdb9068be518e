import { useEffect, useRef, useState } from 'react';

import { call } from '~/core/api/call';
import type { Id } from '~/core/api/replyParts';
import { useSceneChange } from '~/core/device/secondTap';
import { CustomApiError } from '~/core/errors/errors';
import { notifyError } from '~/core/kit/errorNotice';
import { useResumeEffect } from '~/core/navigation/navigation';
import { useInitialize } from '~/core/store/Initialize';
import { useChangeEffect, useFunc } from '~/core/tools/reactHooks';

import { isRefusal, queryMeterFeeControlInfo, type FeeControlRow, type OperationType } from './endpoints';

const PAUSE = 4000;
const PATIENCE = 60_000;

/** The meters of one park that can be cut off, or restored. */
export function useControlList(gbBuro: Id, type: OperationType) {
  const [list, { refresh, reset }] = useInitialize(() => call(queryMeterFeeControlInfo, { gbBuro, type }));
  const refusal = list.error instanceof CustomApiError ? list.error : undefined;
  useChangeEffect(reset, [type]);
  useResumeEffect(refresh);
  useChangeEffect(() => {
    if (refusal && !list.loading) notifyError(refusal, { otherwise: '刷新失败' });
  }, [list]);

  /** The rows as they were before a write. */
  const [outdated, setOutdated] = useState(list.data);
  const followed = useRef<{ row: FeeControlRow; type: OperationType; until: number }[]>([]);
  useEffect(() => {
    if (list.loading) return;
    const isAsBefore = ({ meterId, status }: FeeControlRow) => list.data?.some(row => row.meterId === meterId && row.status === status);
    followed.current = followed.current.filter(
      ({ row, type: asked, until }) => !refusal && Date.now() < until && (asked !== type || isAsBefore(row)),
    );
    if (!followed.current.length) return;
    const timer = setTimeout(refresh, PAUSE);
    return () => clearTimeout(timer);
  }, [list, refusal, type, refresh]);

  const isOutdated = list.loading && list.data === outdated;
  // A row's button may then mean the opposite.
  useSceneChange(isOutdated);

  /** A load that set out before a write would bring the old state back. */
  const reload = useFunc(() => {
    setOutdated(list.data);
    refresh(true);
  });

  /** Reads the list after a write, and again until these rows have changed: a meter may switch long after the reply, or without one. */
  async function follow<Answer>(rows: FeeControlRow[], write: Promise<Answer>) {
    const isRefused = await write.then(() => false, isRefusal);
    if (!isRefused) followed.current.push(...rows.map(row => ({ row, type, until: Date.now() + PATIENCE })));
    reload();
    return write;
  }
  return { list, refresh, reload, follow, isOutdated };
}
