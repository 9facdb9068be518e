import { Text, View } from 'react-native';

import { chart } from '~/core/kit/colors';
import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { handOver, useNavigation, useResumeEffect } from '~/core/navigation/navigation';
import { useListSWR } from '~/core/paging/usePagingSWR';

import { queryAccountInfo } from './endpoints';
import type { PrepayAccount } from './records';

export function AccountList() {
  const [list, { mutate }] = useListSWR(queryAccountInfo, undefined, { emptyText: '暂无可用账号' });
  useResumeEffect(() => void mutate());
  return (
    <VirtualList
      {...list}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item, index }) => <AccountCard account={item} color={chart[index % chart.length]} />}
    />
  );
}

function AccountCard({ account: { id, name, amount }, color }: { account: PrepayAccount; color?: string }) {
  const { navigate } = useNavigation();
  return (
    <View style={[styles.card, { backgroundColor: color, boxShadow: `0 2px 6px ${color}` }]}>
      <View style={styles.shade} />
      <Row>
        <Text style={styles.name}>{name}</Text>
        <TouchableView role="button" feedback="opacity" hitSlop={5} style={styles.detail} onPress={() => navigate('AccountDetail', { id })}>
          <LegacyIonicons name="ios-information-circle-outline" size={16} color="white" />
          <Text style={styles.text}>明细</Text>
        </TouchableView>
      </Row>
      <TouchableView role="button" feedback="opacity" onPress={() => navigate('Charge', handOver({ accountId: id, accountName: name }))}>
        <Row style={styles.detail}>
          <Text style={styles.text}>余额(元)</Text>
          <Icon.Arrow direction="forward" size="xs" color="white" />
        </Row>
        <Text style={styles.amount}>{amount}</Text>
      </TouchableView>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 16, marginTop: 14, marginHorizontal: 14, padding: 16, borderRadius: 8 },
  // White can't be read on the paler of the colours.
  shade: { ...StyleSheet.absoluteFill, borderRadius: 8, backgroundColor: 'rgba(0, 30, 70, 0.3)' },
  name: { flex: 1, fontSize: 20, color: 'white' },
  detail: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { fontSize: 13, color: 'white' },
  amount: { fontSize: 28, fontWeight: 'bold', color: 'white' },
});
