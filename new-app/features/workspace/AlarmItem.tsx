/*
 * Shows how many alarms there are and when they were last updated, for one organisation or for all
 * stations, on a card that opens the alarm list. `AlarmItem` loads the two figures and passes them
 * on to `AlarmCard`, which looks up the organisation for the list's filter.
 */
import { skipToken, useQuery } from '@tanstack/react-query';

import { useNavigation } from '~/core/navigation/navigation';
import { queryOrg } from '~/core/people/queries';
import { withSkip } from '~/core/query/queryClient';
import { useRefreshRegister } from '~/core/query/RefreshProvider';
import type { AlarmFilterState } from '~/new-app/features/alarm/alarmFilterState';
import { useAlarmCount, useAlarmLastUpdateTime } from '~/new-app/features/alarm/summaries';
import { Alarm } from '~/new-app/main/entrypoints';

import { WorkspaceCard } from './WorkspaceCard';

interface AlarmItemProps {
  /** Without one, of all stations. */
  orgNo?: string;
}

/** Alone, without figures, it stands for a station that names no organisation. */
export function AlarmCard({ orgNo, ...figures }: AlarmItemProps & { count?: number | null; time?: string }) {
  const { navigate } = useNavigation();
  const { data: org } = useQuery(withSkip(queryOrg)(orgNo ?? skipToken));
  // The filter needs the organisation's name as well as its number. Until the lookup has answered,
  // a press opens the list unfiltered.
  const state: AlarmFilterState = org ? { org: { id: org.orgNo, name: org.orgName } } : {};
  return (
    <WorkspaceCard
      {...figures}
      icon={require('./img/ic_alarm.png')}
      name={Alarm.name}
      onPress={() => navigate('/alarm', { filter: { state } })}
    />
  );
}

export function AlarmItem({ orgNo }: AlarmItemProps) {
  const count = useAlarmCount(orgNo);
  const time = useAlarmLastUpdateTime(orgNo);
  // Only the count is repeated on a return to the screen; the time waits for a refresh.
  useRefreshRegister(count.refetch, { onResume: true });
  useRefreshRegister(time.refetch);
  return <AlarmCard orgNo={orgNo} count={count.data} time={time.data} />;
}
