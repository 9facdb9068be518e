import { Text } from 'react-native';

import { call } from '~/core/api/call';
import { ListItem } from '~/core/kit/ListItem';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import { useIdParam } from '~/core/navigation/useIdParam';
import { usePagingListState } from '~/core/paging/usePagingListState';

import { queryAccountDetail } from './endpoints';
import type { Transaction } from './records';

/** The recharges and charges of one account. */
export function AccountDetail() {
  const accountId = useIdParam('id');
  const [list] = usePagingListState({ request: (start, limit, options) => call(queryAccountDetail, { accountId, start, limit }, options) });
  return <VirtualList {...list} keyExtractor={({ id }, at) => String(id ?? at)} renderItem={({ item }) => <TransactionRow {...item} />} />;
}

function TransactionRow({ deriction, payTime, amount }: Transaction) {
  const styles = useThemedStyles(rowStyles, []);
  return (
    <ListItem divider="bottom" title={deriction} subTitle={payTime}>
      <Text style={[styles.amount, deriction === '充值' && styles.recharge]}>{amount ?? '--'}</Text>
    </ListItem>
  );
}

const rowStyles = styleFactory(theme => ({
  amount: { fontSize: 22, fontWeight: 'bold', color: theme.color_text_base },
  recharge: { color: theme.brand_important },
}));
