import { sumBy } from 'es-toolkit';
import { ScrollView, View } from 'react-native';

import type { Analysis } from '~/core/analysis/useAnalysis';
import { Empty } from '~/core/kit/Empty';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TableList } from '~/core/kit/TableList';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { AuthSelector } from '~/core/login/auth';
import { useAppSelector } from '~/core/store/hooks';

import type { MonthlyRow } from './endpoints';
import { TextTile } from './TextTile';

const columns = [
  { title: '企业名称', dataIndex: 'orgName', width: 130 },
  { title: '申报电量\n(千瓦时)', dataIndex: 'declarationEpower', width: 100 },
  { title: '抄见电量\n(千瓦时)', dataIndex: 'useEpower', width: 100 },
  { title: '偏差电量\n(千瓦时)', dataIndex: 'offsetEpower', width: 100 },
  { title: '偏差率', dataIndex: 'offsetRatio', width: 100 },
  { title: '结算电量\n(千瓦时)', dataIndex: 'settleEpower', width: 100 },
];

const keyOf = ({ uuid }: MonthlyRow, at: number) => String(uuid ?? at);

/** Wider than a phone, and marked with its reader's name. */
export function SettlementTable({ data, loading, failed, retry }: Analysis<MonthlyRow[]>) {
  const styles = useThemedStyles(tableStyles, []);
  const userName = useAppSelector(state => AuthSelector.user(state)?.userName);
  return (
    <View style={styles.area}>
      <ScrollView horizontal bounces={false} contentContainerStyle={styles.content}>
        <View style={styles.sheet}>
          <TableList columns={columns} data={data} keyExtractor={keyOf} bounces={false} />
        </View>
        {userName ? <TextTile text={userName} style={StyleSheet.absoluteFill} /> : null}
      </ScrollView>
      {!data?.length && <Empty overlay loading={loading} text={failed ? '加载失败' : '没有数据'} onRetry={retry} />}
    </View>
  );
}

const tableStyles = styleFactory(theme => ({
  area: { flex: 1, backgroundColor: theme.fill_base },
  content: { flexGrow: 1, justifyContent: 'center' },
  sheet: { width: sumBy(columns, ({ width }) => width) + 2 * (theme.h_spacing_sm + theme.border_width_sm) },
}));
