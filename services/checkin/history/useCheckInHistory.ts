import type { Dayjs } from 'dayjs';

import { call } from '~/core/api/call';
import { useReaction } from '~/core/store/hooks';
import { useInitialize } from '~/core/store/Initialize';
import { useChangeEffect } from '~/core/tools/reactHooks';

import { getFollowerCheckInHistory, getMyCheckInHistory } from '../endpoints';
import type { CheckInRecord } from '../records';
import { CheckInSelectors } from '../slice';

/** A list that is cleared and loaded anew when its subject changes. */
function useRecords(subject: string, load: () => Promise<CheckInRecord[]> | undefined) {
  const loader = useInitialize(load);
  useChangeEffect(loader[1].reset, [subject]);
  return loader;
}

export type RecordLoader = ReturnType<typeof useRecords>;

/** A day's check-ins: the user's own, and those under an organisation if one is given. */
export function useCheckInHistory(day: Dayjs, orgNo: string | undefined) {
  const date = day.format('YYYY-MM-DD');
  const mine = useRecords(date, () => call(getMyCheckInHistory, day));
  const follower = useRecords(`${date} ${orgNo}`, () => (orgNo ? call(getFollowerCheckInHistory, { day, orgNo }) : undefined));
  useReaction(CheckInSelectors.lastRecord, last => {
    // A load that is under way may have begun before the check-in.
    if (last && day.isSame(last.time, 'day')) mine[1].refresh(true);
  });
  return { mine, follower };
}
