import { takeWhile } from 'es-toolkit';
import { useEffect, useRef } from 'react';

import { UserAccessibleError } from '~/core/errors/userAccessible';
import type { RowsOnShow } from '~/core/list/VirtualList';

interface Seen {
  soeid: string | number;
  isProcessed?: boolean | null;
}

export const isOpen = ({ isProcessed }: Seen) => !isProcessed;

/** The list as it was when its top was last on show: what comes on top while its user looks further down is not seen. */
export function useSeen<Row extends Seen>(alarms: readonly Row[] = []) {
  const isTopShown = useRef(true);
  const seen = useRef(alarms);
  const look = () => {
    if (isTopShown.current) seen.current = alarms;
  };
  useEffect(look);
  const onShow = (rows: RowsOnShow) => {
    isTopShown.current = rows.first === 0;
    look();
  };
  return [seen, onShow] as const;
}

/** Before all of them are confirmed. The newest come first. */
export function assertSeen(alarms: readonly Seen[], seen: readonly Seen[]) {
  const known = new Set(seen.map(({ soeid }) => soeid));
  if (takeWhile(alarms, ({ soeid }) => !known.has(soeid)).some(isOpen)) throw new UserAccessibleError('有新的告警，请核对后再确认');
}
