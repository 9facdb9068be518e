import { useMemo, useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { figureSize } from '~/core/figure/figureSize';

import { FONT, type ColumnDef } from '../controls/cells';
import { RankingTable, type SortOrder } from '../controls/RankingTable';
import type { StationRankItem } from '../records';
import { renderRMB } from '../renderRMB';

/** The stations as the service ranked them. */
type Ranked = readonly StationRankItem[] | null | undefined;

/** In pixels: what the page, the place, the arrow and the cells' own space leave free. */
const TAKEN = 136;

function columnsFor(list: Ranked, windowWidth: number): ColumnDef<StationRankItem>[] {
  const amounts = (list ?? []).map(({ profit }) => renderRMB(profit));
  const figures = figureSize(amounts, (windowWidth - TAKEN) / 2, FONT);
  return [
    { label: '电站信息', key: 'orgName' },
    { label: '收益金额', keyAccessor: ({ profit }) => renderRMB(profit), align: 'end', figures },
  ];
}

/** What a ranking table of stations needs; the user turns it round. */
export function useStationRanking(list: Ranked) {
  const { width } = useWindowDimensions();
  const [order, onOrderChange] = useState<SortOrder>('asc');
  const data = useMemo(() => (order === 'asc' ? (list ?? []) : [...(list ?? [])].reverse()), [list, order]);
  const columnDefs = useMemo(() => columnsFor(list, width), [list, width]);
  return { columnDefs, data, order, onOrderChange };
}

export const StationRanking = ({ list, onOrgSelect }: { list: Ranked; onOrgSelect: (orgNo: string) => void }) => (
  <RankingTable {...useStationRanking(list)} onRowPress={row => onOrgSelect(row.orgNo)} />
);
