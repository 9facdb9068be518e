import { memo } from 'react';
import { Text, View } from 'react-native';

import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { call } from '~/core/api/call';
import { darkText, lightText, primary } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { withAuthCheck } from '~/core/people/withAuthCheck';

import { useFactory } from '../pickers/useFactory';
import { getStartStopEvents, HANDLED, type StartStopEvent } from './endpoints';

const EventCard = memo(function EventCard({ event }: { event: StartStopEvent }) {
  const { navigate } = useNavigation();
  const isHandled = event.state === HANDLED;
  return (
    <TouchableView role="button" style={styles.card} onPress={() => navigate('EquipmentStartAndStopExceptionDetail', { data: event })}>
      <View style={styles.lines}>
        <Text style={styles.title}>{`${event.dwmc}    ${event.objectName}`}</Text>
        <Text style={styles.content}>{event.content}</Text>
        <Text style={styles.time}>{event.happenTime}</Text>
      </View>
      <View style={[styles.badge, !isHandled && styles.filled]}>
        <Text style={[styles.state, { color: isHandled ? primary : 'white' }]}>{isHandled ? '已处理' : '未处理'}</Text>
      </View>
    </TouchableView>
  );
});

function Events({ dwbm }: { dwbm?: string }) {
  const [list, { refresh }] = usePagingListState({
    request: (start, limit, options) => call(getStartStopEvents, { dwbm, start: start / limit, limit }, options),
  });
  useReloadOnReturn(refresh);
  return <VirtualList {...list} renderItem={({ item }) => <EventCard event={item} />} />;
}

function EventsOfFactory() {
  const [factory, , factories] = useFactory();
  return factories.items ? <Events key={factory?.id} dwbm={factory?.id} /> : <AnalysisEmpty analysis={factories} />;
}

export const EquipmentStartAndStopException = withAuthCheck(EventsOfFactory, 'EquipmentStartAndStopException');

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginTop: 10,
    marginHorizontal: 12,
    padding: 12,
    borderRadius: 6,
    backgroundColor: 'white',
  },
  lines: { flex: 1, gap: 6 },
  title: { fontSize: 14, fontWeight: 'bold', color: darkText },
  content: { fontSize: 13, color: darkText },
  time: { fontSize: 12, color: lightText },
  badge: { width: 60, height: 25, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderColor: primary, borderRadius: 4 },
  filled: { backgroundColor: primary },
  state: { fontSize: 12 },
});
