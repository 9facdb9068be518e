import Decimal from 'decimal.js';
import { View } from 'react-native';

import { formatNumber } from '~/core/ui/formatNumber';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Text } from '~/core/ui/Text';

import type { ColumnDef } from '../controls/cells';
import { DataTable } from '../controls/DataTable';
import { Empty } from '../controls/Page';
import type { SettlementDetailRow, SettlementSheet } from '../records';
import { renderRMB } from '../renderRMB';
import { groupsOf } from './rows';

/** Between whom a statement settles: the user, PV, energy storage (ESS) and the grid (NG). */
const SettlementType = { USER_PV: '01', USER_ESS: '02', USER_NG: '03', ESS_PV: '12', NG_PV: '13' };

type Column = ColumnDef<SettlementDetailRow>;

const figure = (title: string, unit: string, valueOf: (row: SettlementDetailRow) => unknown, decimals = 2): Column => ({
  label: (
    <Text>
      {`${title}\n`}
      <Text className="text-xs">{`(${unit})`}</Text>
    </Text>
  ),
  keyAccessor: row => formatNumber(valueOf(row), { maximumFractionDigits: decimals }),
  align: 'end',
  className: 'px-0',
});

/** The storage's share of what it gave less what it took. */
function shareOfGain({ outFee, fee, outShareRatio }: SettlementDetailRow) {
  if ((outFee == null && fee == null) || outShareRatio == null) return undefined;
  return Decimal.sub(outFee ?? 0, fee ?? 0)
    .times(outShareRatio)
    .div(100)
    .toNumber();
}

const defaultColumns: Column[] = [
  { label: '计费方式', key: 'billingType', className: 'px-0' },
  figure('计费数量', 'kwh', row => row.outBillingQuantity),
  figure('电价标准', '元/kWh', row => row.outElePriceStandard, 7),
];

const timeSegmentColumns: Column[] = [
  { label: '计费方式', key: 'billingType', width: 60, className: 'px-0' },
  ...[
    figure('充电', 'kWh', row => row.outBillingQuantity),
    figure('放电', 'kWh', row => row.billingQuantity),
    figure('电价', '元/kWh', row => row.outElePriceStandard, 7),
    figure('合计', '元', shareOfGain),
  ].map(column => ({ ...column, figures: 'text-xs' as const })),
];

export function SettlementDataTable({ statement: { type, settlementDetailDataList } }: { statement: SettlementSheet }) {
  if (!Object.values(SettlementType).includes(type ?? '')) return <Empty>未知结算单</Empty>;
  const groups = groupsOf(settlementDetailDataList ?? [], ({ customRow }) => customRow ?? '');
  return (
    <View className="gap-3">
      {groups.map((rows, at) => {
        const { customRow, itemName, outShareRatio, outFeeItemTotal } = rows[0];
        const byTime = type === SettlementType.USER_ESS && customRow === 'TIME_SEGMENT';
        return (
          <View key={at} className="gap-2">
            <View className="flex-row flex-wrap items-center gap-1">
              <SectionTitle size="xs">{itemName}</SectionTitle>
              {!!outShareRatio && <Text className="text-xs text-muted-foreground">{`(分成系数${outShareRatio}%)`}</Text>}
              <Text className="grow text-right text-sm">{`合计: ${renderRMB(outFeeItemTotal)}`}</Text>
            </View>
            <DataTable columnDefs={byTime ? timeSegmentColumns : defaultColumns} data={rows} hideLastDivider={at === groups.length - 1} />
          </View>
        );
      })}
    </View>
  );
}
