import { useMemo, useState } from 'react';

import type { ColumnDef } from '../controls/cells';
import { RankingTable, type SortOrder } from '../controls/RankingTable';
import type { StationRankItem } from '../records';
import { renderRMB } from '../renderRMB';

const columns: ColumnDef<StationRankItem>[] = [
  { label: '电站信息', key: 'orgName' },
  { label: '收益金额', keyAccessor: ({ profit }) => renderRMB(profit), align: 'end' },
];

interface StationRankingProps {
  /** As the service ranked them. */
  list: readonly StationRankItem[] | null | undefined;
  onOrgSelect: (orgNo: string) => void;
}

export function StationRanking({ list, onOrgSelect }: StationRankingProps) {
  const [order, setOrder] = useState<SortOrder>('asc');
  const rows = useMemo(() => (order === 'asc' ? (list ?? []) : [...(list ?? [])].reverse()), [list, order]);
  return (
    <RankingTable columnDefs={columns} data={rows} order={order} onOrderChange={setOrder} onRowPress={row => onOrgSelect(row.orgNo)} />
  );
}
