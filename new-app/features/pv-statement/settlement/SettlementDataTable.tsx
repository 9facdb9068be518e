import Decimal from 'decimal.js';
import { View } from 'react-native';

import { figureSize } from '~/core/figure/figureSize';
import { formatNumber } from '~/core/ui/formatNumber';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Text } from '~/core/ui/Text';

import { FONT, type ColumnDef } from '../controls/cells';
import { DataTable, useTableWidth } from '../controls/DataTable';
import { Empty } from '../controls/Page';
import type { SettlementDetailRow, SettlementSheet } from '../records';
import { renderRMB } from '../renderRMB';
import { groupsOf } from './rows';

/** Between whom a statement settles: the user, PV, energy storage (ESS) and the grid (NG). */
const SettlementType = { USER_PV: '01', USER_ESS: '02', USER_NG: '03', ESS_PV: '12', NG_PV: '13' };

type Column = ColumnDef<SettlementDetailRow>;

const figure = (title: string, unit: string, valueOf: (row: SettlementDetailRow) => unknown, decimals = 2) => ({
  label: (
    <Text>
      {`${title}\n`}
      <Text className="text-xs">{`(${unit})`}</Text>
    </Text>
  ),
  keyAccessor: (row: SettlementDetailRow) => formatNumber(valueOf(row), { maximumFractionDigits: decimals }),
  align: 'end' as const,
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

const billingType: Column = { label: '计费方式', key: 'billingType', className: 'px-0' };

const defaultFigures = [
  figure('计费数量', 'kwh', row => row.outBillingQuantity),
  figure('电价标准', '元/kWh', row => row.outElePriceStandard, 7),
];

const timeSegmentFigures = [
  figure('充电', 'kWh', row => row.outBillingQuantity),
  figure('放电', 'kWh', row => row.billingQuantity),
  figure('电价', '元/kWh', row => row.outElePriceStandard, 7),
  figure('合计', '元', shareOfGain),
];

const [TYPE_WIDTH, CELL_SPACE] = [60, 4];

function Rows({ rows, byTime, isLast }: { rows: readonly SettlementDetailRow[]; byTime: boolean; isLast: boolean }) {
  const columns = byTime ? timeSegmentFigures : defaultFigures;
  const tableWidth = useTableWidth();
  const width = byTime ? (tableWidth - TYPE_WIDTH) / columns.length : tableWidth / (columns.length + 1);
  const texts = columns.flatMap(({ keyAccessor }) => rows.map(row => keyAccessor(row) ?? ''));
  const figures = figureSize(texts, width - CELL_SPACE, byTime ? 12 : FONT);
  const type = byTime ? { ...billingType, width: TYPE_WIDTH } : billingType;
  return <DataTable columnDefs={[type, ...columns.map(column => ({ ...column, figures }))]} data={rows} hideLastDivider={isLast} />;
}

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
            <Rows rows={rows} byTime={byTime} isLast={at === groups.length - 1} />
          </View>
        );
      })}
    </View>
  );
}
