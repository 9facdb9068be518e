import { View } from 'react-native';

import { VirtualList } from '~/core/list/VirtualList';
import { Text } from '~/core/ui/Text';

import { Empty, Panel, useListLayout } from '../controls/Page';
import { PeriodSelect, type PeriodProps } from '../controls/PeriodSelect';
import { SvgAccount } from '../controls/pictures';
import { renderRMB } from '../renderRMB';
import { MeteringPointSettlementView } from './MeteringPointSettlementView';
import type { SettlementListRow } from './rows';

function renderRow({ item: row }: { item: SettlementListRow }) {
  switch (row.kind) {
    case 'org':
      return (
        <View className="flex-row items-center gap-3 pt-1">
          <Text className="flex-1 text-lg font-semibold">{row.name}</Text>
          <Text className="text-lg font-semibold text-primary">{renderRMB(row.value)}</Text>
        </View>
      );
    case 'account':
      return (
        <View className="flex-row items-center gap-2">
          <SvgAccount />
          <Text className="text-lg">{`户号: ${row.name}`}</Text>
        </View>
      );
    case 'item':
      return (
        <Panel className={row.data.settlementList?.length ? 'gap-0 pb-0' : undefined}>
          <Text className="font-medium">{`计量点: ${row.data.measurePointName ?? ''}`}</Text>
          {/* The list uses a card again for another point, which must not find a statement open. */}
          <MeteringPointSettlementView key={row.key} report={row.data} />
        </Panel>
      );
  }
}

export const SettlementList = ({ rows, ...period }: PeriodProps & { rows: readonly SettlementListRow[] }) => (
  <VirtualList
    data={rows}
    renderItem={renderRow}
    getItemType={({ kind }) => kind}
    ListHeaderComponent={<PeriodSelect size="lg" {...period} />}
    ListEmptyComponent={<Empty>没有数据</Empty>}
    {...useListLayout()}
  />
);
