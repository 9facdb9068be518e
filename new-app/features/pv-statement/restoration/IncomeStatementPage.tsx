import { useSuspenseQuery } from '@tanstack/react-query';
import { sum } from 'es-toolkit';
import { View } from 'react-native';

import { UserAccessibleError } from '~/core/errors/userAccessible';
import { fittingSize, widthOf } from '~/core/figure/figureSize';
import { BoundaryWithQueryErrorReset } from '~/core/ui/Boundary';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Text } from '~/core/ui/Text';

import { FONT, type ColumnDef } from '../controls/cells';
import { DataTable, useTableWidth } from '../controls/DataTable';
import { Empty, Page, Panel } from '../controls/Page';
import { partyOf } from '../kinds';
import { queryIncomeStatement, scopes } from '../queries';
import type { FeeDetail, IncomeStatement, ProfitBlock } from '../records';
import { renderRMB } from '../renderRMB';
import { parseRoles, PrimitiveRole, WellknownStationType } from '../roles';
import { useSearchParams } from '../useSearchParams';

interface Fee {
  name: string;
  field: keyof FeeDetail;
}

const fees: Fee[] = [
  { name: '基本电费', field: 'basicFee' },
  { name: '电量电费', field: 'chargerFee' },
  { name: '力调电费', field: 'adjustFee' },
  { name: '其他电费', field: 'customEventFee' },
];

/** Over the font size of the amounts. */
const HEADER_WIDTH = 5;
/** Amounts that would be smaller stand below the name of their fee. */
const LEAST_BESIDE_NAME = 10;
/** In pixels, as all below. */
const NAME_WIDTH = 80;
const CELL_SPACE = 8;

function FeeTable({ block }: { block: ProfitBlock }) {
  const details = block?.details ?? [];
  const amountsOf = ({ profitDetail }: (typeof details)[number]) => fees.map(({ field }) => renderRMB(profitDetail?.[field]));
  // Three parties fit side by side only if each takes room by its longest amount.
  const widths = details.map(detail => Math.max(HEADER_WIDTH, ...amountsOf(detail).map(widthOf)));
  const room = useTableWidth() - CELL_SPACE * details.length;
  const sizeBesideName = fittingSize(sum(widths), room - NAME_WIDTH, FONT);
  const isBesideName = sizeBesideName >= LEAST_BESIDE_NAME;
  const figures = isBesideName ? sizeBesideName : fittingSize(sum(widths), room, FONT);
  const parties = details.map(({ settleType, profitDetail }, at): ColumnDef<Fee> => ({
    label: partyOf(settleType).name,
    keyAccessor: ({ field }) => renderRMB(profitDetail?.[field]),
    align: 'end',
    flex: widths[at],
    figures,
    className: 'pl-0',
  }));
  return <DataTable columnDefs={[{ label: '项目', key: 'name', width: isBesideName ? NAME_WIDTH : '100%' }, ...parties]} data={fees} />;
}

const { pv, storage, pv_storage } = WellknownStationType;

/** The expenses, each for the types of station that have it; the actual one for all. */
const segments: { label: string; field: 'outgo' | `no${'Pv' | 'Storage' | 'PS'}Profit`; types?: unknown[] }[] = [
  { label: '实际支出', field: 'outgo' },
  { label: '还原支出 (无光)', field: 'noPvProfit', types: [pv] },
  { label: '还原支出 (无储)', field: 'noStorageProfit', types: [storage, pv_storage] },
  { label: '还原支出 (无光无储)', field: 'noPSProfit', types: [pv_storage] },
];

const Statement = ({ customer, profitSettlement }: IncomeStatement) => (
  <>
    <Text className="text-lg font-semibold">{`计量点：${customer.meteringPoint ?? ''}`}</Text>
    <View className="flex-row items-center justify-between">
      <SectionTitle size="sm">负荷实际收益</SectionTitle>
      <Text className="text-lg font-semibold text-primary">{renderRMB(profitSettlement.loadProfit?.totalProfit)}</Text>
    </View>
    <FeeTable block={profitSettlement.loadProfit} />
    <Text className="pt-1 text-sm font-medium">负荷结算还原</Text>
    {segments
      .filter(({ types }) => !types || types.includes(customer.stationType))
      .map(({ label, field }) => (
        <View key={field} className="gap-2">
          <Text className="rounded-sm bg-primary/10 px-2 py-1.5 text-sm font-medium text-primary">
            {`${label}:${renderRMB(profitSettlement[field]?.totalProfit)}`}
          </Text>
          <FeeTable block={profitSettlement[field]} />
        </View>
      ))}
  </>
);

function Statements() {
  const { id, type, meterPointId } = useSearchParams();
  // Dots can't be escaped in a path, and would lead to another call.
  if (!id || id === '.' || id === '..') throw new UserAccessibleError('缺少参数');
  const viewer = type === 'user' ? 'user' : 'station';
  const shown = useSuspenseQuery(queryIncomeStatement(viewer, id)).data.filter(
    ({ customer, profitSettlement }) =>
      (parseRoles(profitSettlement[scopes[viewer].roleField]) ?? 0) & PrimitiveRole.load &&
      (!meterPointId || customer.meteringPointUuid === meterPointId),
  );
  if (!shown.length) return <Empty>没有数据</Empty>;
  return (
    <Panel>
      {shown.map((statement, at) => (
        <Statement key={at} {...statement} />
      ))}
    </Panel>
  );
}

/** What a load earned in a month, and what it would have paid without PV or storage. */
export const IncomeStatementPage = () => (
  <Page className="bg-muted">
    <BoundaryWithQueryErrorReset>
      <Statements />
    </BoundaryWithQueryErrorReset>
  </Page>
);
