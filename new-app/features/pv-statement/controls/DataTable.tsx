import { useWindowDimensions, View } from 'react-native';

import { cn } from '~/core/ui/cn';

import { headerCells, ROW, rowCells, type TableProps } from './cells';

/** Of the page, the panel and the table, on both sides. */
const MARGINS = 56;

/** What the columns of a table in a page's panel share. */
export const useTableWidth = () => useWindowDimensions().width - MARGINS;

interface DataTableProps<Row> extends TableProps<Row> {
  hideLastDivider?: boolean;
}

/** A column as wide as the table stands above the others. */
export const DataTable = <Row,>({ columnDefs, data, hideLastDivider }: DataTableProps<Row>) => (
  <View>
    <View className="flex-row flex-wrap items-center rounded-sm bg-accent px-1">{headerCells(columnDefs)}</View>
    {data.map((row, at) => (
      <View key={at} className={cn(ROW, 'flex-wrap px-1', hideLastDivider && at === data.length - 1 && 'border-b-0')}>
        {rowCells(columnDefs, row)}
      </View>
    ))}
  </View>
);
