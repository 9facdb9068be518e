import type { FlashListProps } from '@shopify/flash-list';
import { useCallback, type ReactNode } from 'react';

import { VirtualList } from '~/core/list/VirtualList';

import { drawPiece, type Piece } from './pieces';
import { Td, Th, Tr } from './Table';
import { useTheme } from './ThemeProvider';

export interface TableColumn<Row> {
  title?: ReactNode;
  /** The field shown; a record without it shows the one named by `key`, a list its element at the column's place. */
  dataIndex?: string;
  key?: string;
  /** Gives the cell's content itself. */
  dataExtractor?: (record: Row, rowIndex: number, columnIndex: number) => ReactNode;
  width?: number;
  /** Share of the free width. */
  flex?: number;
}

export interface TableListProps<Row> extends Omit<FlashListProps<Row>, 'data' | 'renderItem' | 'ListHeaderComponent'> {
  columns: readonly TableColumn<Row>[];
  data?: readonly Row[] | null;
  /** Stands above the titles. */
  ListHeaderComponent?: Piece | null;
}

function contentOf<Row>(record: Row, { dataExtractor, dataIndex, key }: TableColumn<Row>, rowIndex: number, columnIndex: number) {
  if (dataExtractor) return dataExtractor(record, rowIndex, columnIndex);
  const fields = Object(record) as Record<string, ReactNode>;
  const field = [dataIndex, key, String(columnIndex)].find(name => name !== undefined && Object.hasOwn(fields, name));
  return field === undefined ? undefined : fields[field];
}

/** A table of records, of which only the rows near the window are drawn. */
export function TableList<Row>({ columns, data, ListHeaderComponent: Header, ...props }: TableListProps<Row>) {
  const { h_spacing_sm: marginHorizontal } = useTheme();
  const count = data?.length ?? 0;
  const renderItem = useCallback(
    ({ item, index: rowIndex }: { item: Row; index: number }) => (
      <Tr last={rowIndex === count - 1} style={{ marginHorizontal }}>
        {columns.map((column, index) => (
          <Td key={column.key ?? index} first={index === 0} width={column.width} flex={column.flex}>
            {contentOf(item, column, rowIndex, index)}
          </Td>
        ))}
      </Tr>
    ),
    [columns, count, marginHorizontal],
  );
  return (
    <VirtualList
      {...props}
      data={data}
      ListHeaderComponent={
        <>
          {drawPiece(Header)}
          <Tr first last={!count} style={{ marginHorizontal }}>
            {columns.map(({ title, width, flex }, index) => (
              <Th key={index} first={index === 0} width={width} flex={flex}>
                {title}
              </Th>
            ))}
          </Tr>
        </>
      }
      renderItem={renderItem}
    />
  );
}
