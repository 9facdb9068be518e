import type { FlashListProps } from '@shopify/flash-list';
import { sumBy } from 'es-toolkit';
import { memo, useMemo, type ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';

import { NEAR, VirtualList } from '~/core/list/VirtualList';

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

type Shares = Pick<TableColumn<never>, 'width' | 'flex'>;

const shareOf = ({ width, flex = 1 }: Shares) => (width === undefined ? flex : 0);

/** How wide the cells of each column are, in a table of this width. */
export function cellWidths(columns: readonly Shares[], tableWidth: number) {
  const free = tableWidth - sumBy(columns, ({ width = 0 }) => width);
  const shares = sumBy(columns, shareOf);
  return columns.map(column => column.width ?? (free * shareOf(column)) / shares);
}

/** The same in a table as wide as the window. */
export function useCellWidths(columns: readonly Shares[]) {
  const tableWidth = useWindowDimensions().width - 2 * useTheme().h_spacing_sm;
  return useMemo(() => cellWidths(columns, tableWidth), [columns, tableWidth]);
}

interface RecordRowProps<Row> {
  columns: readonly TableColumn<Row>[];
  widths: readonly number[];
  record: Row;
  rowIndex: number;
  last: boolean;
}

function PlainRecordRow<Row>({ columns, widths, record, rowIndex, last }: RecordRowProps<Row>) {
  const { h_spacing_sm: marginHorizontal } = useTheme();
  return (
    <Tr last={last} style={{ marginHorizontal }}>
      {columns.map((column, index) => (
        <Td key={column.key ?? index} first={index === 0} width={column.width} flex={column.flex} room={widths[index]}>
          {contentOf(record, column, rowIndex, index)}
        </Td>
      ))}
    </Tr>
  );
}

// A further page redraws none of the rows that are there.
const RecordRow = memo(PlainRecordRow) as typeof PlainRecordRow;

/** A table of records, of which only the rows near the window are drawn. */
export function TableList<Row>({ columns, data, ListHeaderComponent: Header, ...props }: TableListProps<Row>) {
  const { h_spacing_sm: marginHorizontal } = useTheme();
  const widths = useCellWidths(columns);
  const count = data?.length ?? 0;
  return (
    <VirtualList
      drawDistance={NEAR}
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
      renderItem={({ item, index }) => (
        <RecordRow columns={columns} widths={widths} record={item} rowIndex={index} last={index === count - 1} />
      )}
    />
  );
}
