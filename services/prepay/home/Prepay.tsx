import { ScrollView } from 'react-native';

import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useNavigation } from '~/core/navigation/navigation';

import { ConsumerBlock } from './ConsumerBlock';
import { MeterCard } from './MeterCard';
import { UsageBlock } from './UsageBlock';
import { usageKinds } from './usageKinds';
import { usePrepayHome } from './usePrepayHome';

/** One prepaid consumer: its balances, its meters, and what it has used. */
export function Prepay() {
  const { navigate } = useNavigation();
  const { detail, refresh, isRefreshing, error, ...choice } = usePrepayHome();
  const { consumer } = choice;
  return (
    <ScrollView
      contentContainerStyle={styles.page}
      refreshControl={<CustomRefreshControl loading={isRefreshing} error={error} onRefresh={() => void refresh()} />}
    >
      <ConsumerBlock {...choice} />
      {usageKinds.map(kind =>
        consumer?.[kind.key].map((meter, at) => (
          <MeterCard
            key={meter.id ?? at}
            kind={kind}
            meter={meter}
            onPress={() => navigate(kind.dailyList, { id: meter.id, title: meter.name, consBuro: consumer.consBuro })}
          />
        )),
      )}
      {usageKinds.map(kind => (
        <UsageBlock key={kind.key} kind={kind} usage={detail[kind.key]} />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ page: { gap: 8, paddingBottom: 16 } });
