import { memo } from 'react';
import { View } from 'react-native';

import { Portions } from '~/core/list/Portions';
import { useFunc } from '~/core/tools/reactHooks';
import { cn } from '~/core/ui/cn';
import { light } from '~/core/ui/colors';
import { ChevronRight } from '~/core/ui/icons';
import { Pressable } from '~/core/ui/Pressable';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Text } from '~/core/ui/Text';

import { headerCells, ROW, rowCells, type TableProps } from './cells';
import { SvgSort } from './pictures';

/** "asc" is the order of the places: the first comes first. */
export type SortOrder = 'asc' | 'desc';

const PLACE = 'w-14 px-1';
const skewed = [{ skewX: '-8deg' }];

function Place({ place, order }: { place: number; order: SortOrder }) {
  if (place > 3) return <Text className="min-w-5 self-start text-center text-sm">{place}</Text>;
  const backgroundColor = light[order === 'desc' ? 'red' : 'green'][6];
  return (
    <View className="size-5 items-center justify-center">
      <View className="absolute top-0.5 left-0.5 size-5 rounded-sm opacity-30" style={{ backgroundColor, transform: skewed }} />
      <View className="absolute size-5 rounded-sm" style={{ backgroundColor, transform: skewed }} />
      <Text className="text-xs font-semibold text-white">{place}</Text>
    </View>
  );
}

interface RankingHeadProps<Row> extends Pick<TableProps<Row>, 'columnDefs'> {
  order: SortOrder;
  onOrderChange?: (order: SortOrder) => void;
}

export const RankingHead = <Row,>({ columnDefs, order, onOrderChange }: RankingHeadProps<Row>) => (
  <View className="flex-row items-center">
    <Pressable
      className={cn(PLACE, 'flex-row items-center gap-0.5 rounded-sm py-2 active:bg-accent')}
      onPress={() => onOrderChange?.(order === 'asc' ? 'desc' : 'asc')}
    >
      <Text className="text-sm text-muted-foreground">排名</Text>
      <View style={order === 'desc' && { transform: [{ rotate: '180deg' }] }}>
        <SvgSort />
      </View>
    </Pressable>
    {headerCells(columnDefs)}
    <View className="size-4" />
  </View>
);

interface RankingRowProps<Row> extends Pick<RankingHeadProps<Row>, 'columnDefs' | 'order'> {
  row: Row;
  /** From 1. */
  place: number;
  onPress?: (row: Row) => void;
}

const PlainRankingRow = <Row,>({ columnDefs, row, place, order, onPress }: RankingRowProps<Row>) => (
  <Pressable className={cn(ROW, 'active:bg-accent')} onPress={() => onPress?.(row)}>
    <View className={PLACE}>
      <Place place={place} order={order} />
    </View>
    {rowCells(columnDefs, row)}
    <SvgIcon as={ChevronRight} className="size-4 text-primary" />
  </Pressable>
);
export const RankingRow = memo(PlainRankingRow) as typeof PlainRankingRow;

interface RankingTableProps<Row> extends TableProps<Row>, RankingHeadProps<Row> {
  onRowPress?: (row: Row) => void;
}

/** It never sorts: for "desc" the caller hands over the rows reversed. */
export function RankingTable<Row>({ data, onRowPress, ...head }: RankingTableProps<Row>) {
  const { columnDefs, order } = head;
  const press = useFunc((row: Row) => onRowPress?.(row));
  return (
    <View>
      <RankingHead {...head} />
      <Portions rows={data}>{(row, at) => <RankingRow key={at} {...{ columnDefs, order, row }} place={at + 1} onPress={press} />}</Portions>
    </View>
  );
}
