import { useState } from 'react';
import { View } from 'react-native';

import { BinaryTabBar } from '~/new-app/features/pv-statement/controls/BinaryTabBar';
import type { ColumnDef } from '~/new-app/features/pv-statement/controls/cells';
import { DataTable } from '~/new-app/features/pv-statement/controls/DataTable';
import { Page, Panel } from '~/new-app/features/pv-statement/controls/Page';
import { RadioButton } from '~/new-app/features/pv-statement/controls/RadioButton';
import { RankingTable, type SortOrder } from '~/new-app/features/pv-statement/controls/RankingTable';
import { SelectButton } from '~/new-app/features/pv-statement/controls/SelectButton';

const stations = ['一号厂房', '物流中心', '研发大楼', '车棚', '宿舍楼'].map((name, at) => ({ name, income: 5000 - 900 * at }));
const columns: ColumnDef<(typeof stations)[number]>[] = [
  { label: '电站', key: 'name' },
  { label: '收益', key: 'income', align: 'end' },
];

export default function StatementControls() {
  const [tab, setTab] = useState(0);
  const [order, setOrder] = useState<SortOrder>('asc');
  return (
    <View className="flex-1 bg-muted">
      <BinaryTabBar tabs={[{ title: '总览' }, { title: '站点' }]} index={tab} onIndexChange={setTab} />
      <Page>
        <View className="flex-row gap-3">
          <RadioButton status="active">选中</RadioButton>
          <RadioButton>未选中</RadioButton>
          <RadioButton disabled>不可用</RadioButton>
        </View>
        <SelectButton>5月收益</SelectButton>
        <SelectButton size="lg">一个很长很长很长很长很长很长很长很长的站点名称</SelectButton>
        <Panel>
          <RankingTable
            columnDefs={columns}
            data={order === 'asc' ? stations : [...stations].reverse()}
            order={order}
            onOrderChange={setOrder}
          />
          <DataTable columnDefs={columns} data={stations.slice(0, 2)} hideLastDivider />
          <DataTable columnDefs={columns} data={[]} />
        </Panel>
      </Page>
    </View>
  );
}
