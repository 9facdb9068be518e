import { useMemo, useState } from 'react';

import type { ColumnDef } from '../controls/cells';
import { RankingTable, type SortOrder } from '../controls/RankingTable';
import type { StationRankItem } from '../records';
import { renderRMB } from '../renderRMB';

/** The stations as the service ranked them. */
type Ranked = readonly StationRankItem[] | null | undefined;

/** Beside a name, half a narrow phone holds nine digits and their decimals in the usual size. */
function columnsFor(list: Ranked): ColumnDef<StationRankItem>[] {
  const longest = Math.max(0, ...(list ?? []).map(({ profit }) => Math.abs(Number(profit ?? 0)) || 0));
  const figures = longest >= 1e11 ? 'text-[10px]' : longest >= 1e9 ? 'text-xs' : undefined;
  return [
    { label: '电站信息', key: 'orgName' },
    { label: '收益金额', keyAccessor: ({ profit }) => renderRMB(profit), align: 'end', figures },
  ];
}

/** What a ranking table of stations needs; the user turns it round. */
export function useStationRanking(list: Ranked) {
  const [order, onOrderChange] = useState<SortOrder>('asc');
  const data = useMemo(() => (order === 'asc' ? (list ?? []) : [...(list ?? [])].reverse()), [list, order]);
  const columnDefs = useMemo(() => columnsFor(list), [list]);
  return { columnDefs, data, order, onOrderChange };
}

export const StationRanking = ({ list, onOrgSelect }: { list: Ranked; onOrgSelect: (orgNo: string) => void }) => (
  <RankingTable {...useStationRanking(list)} onRowPress={row => onOrgSelect(row.orgNo)} />
);
