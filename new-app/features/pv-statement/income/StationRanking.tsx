import { useMemo, useState } from 'react';

import type { ColumnDef } from '../controls/cells';
import { RankingTable, type SortOrder } from '../controls/RankingTable';
import type { StationRankItem } from '../records';
import { renderRMB } from '../renderRMB';

const columnDefs: ColumnDef<StationRankItem>[] = [
  { label: '电站信息', key: 'orgName' },
  { label: '收益金额', keyAccessor: ({ profit }) => renderRMB(profit), align: 'end' },
];

/** The stations as the service ranked them. */
type Ranked = readonly StationRankItem[] | null | undefined;

/** What a ranking table of stations needs; the user turns it round. */
export function useStationRanking(list: Ranked) {
  const [order, onOrderChange] = useState<SortOrder>('asc');
  const data = useMemo(() => (order === 'asc' ? (list ?? []) : [...(list ?? [])].reverse()), [list, order]);
  return { columnDefs, data, order, onOrderChange };
}

export const StationRanking = ({ list, onOrgSelect }: { list: Ranked; onOrgSelect: (orgNo: string) => void }) => (
  <RankingTable {...useStationRanking(list)} onRowPress={row => onOrgSelect(row.orgNo)} />
);
