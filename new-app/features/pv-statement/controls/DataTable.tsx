import { View } from 'react-native';

import { cn } from '~/core/ui/cn';

import { headerCells, ROW, rowCells, type TableProps } from './cells';

export const DataTable = <Row,>({ columnDefs, data, hideLastDivider }: TableProps<Row> & { hideLastDivider?: boolean }) => (
  <View>
    <View className="flex-row items-center rounded-sm bg-accent px-1">{headerCells(columnDefs)}</View>
    {data.map((row, at) => (
      <View key={at} className={cn(ROW, 'px-1', hideLastDivider && at === data.length - 1 && 'border-b-0')}>
        {rowCells(columnDefs, row)}
      </View>
    ))}
  </View>
);
