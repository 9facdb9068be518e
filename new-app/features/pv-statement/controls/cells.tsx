import type { ReactNode } from 'react';
import { View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { Text, TextGroup } from '~/core/ui/Text';
import { wrapChildrenInText } from '~/core/ui/wrapChildrenInText';

export interface ColumnDef<Row> {
  /** The field that the cell shows; it goes before `keyAccessor`. */
  key?: { [Key in keyof Row]-?: Row[Key] extends ReactNode ? Key : never }[keyof Row];
  keyAccessor?: (row: Row) => ReactNode;
  label?: ReactNode;
  /** It goes before `flex`. */
  width?: number | '100%';
  flex?: number;
  className?: string;
  align?: keyof typeof alignments;
  /** The font size of its figures, where so many stand side by side that they would touch or break on a narrow phone. */
  figures?: number;
}

export interface TableProps<Row> {
  columnDefs: readonly ColumnDef<Row>[];
  data: readonly Row[];
}

/** Box, then text. */
const alignments = {
  start: ['items-start', 'text-left'],
  center: ['items-center', 'text-center'],
  end: ['items-end', 'text-right'],
} as const;

/** The usual size of the cells' texts. */
export const FONT = 14;

export const ROW = 'min-h-11 flex-row items-center border-b border-border';

function Cell<Row>({ column, isHeader, children }: { column: ColumnDef<Row>; isHeader?: boolean; children: ReactNode }) {
  const { width, flex = 1, align = 'start', figures, className } = column;
  const [box, text] = alignments[align];
  return (
    <View className={cn('px-1 py-2', box, className)} style={width === undefined ? { flex } : { width }}>
      <TextGroup className={cn('max-w-full text-sm', text, isHeader && 'text-muted-foreground')}>
        {wrapChildrenInText(Text, { children, textStyle: figures && !isHeader ? { fontSize: figures } : undefined })}
      </TextGroup>
    </View>
  );
}

export const headerCells = <Row,>(columns: readonly ColumnDef<Row>[]) =>
  columns.map((column, at) => (
    <Cell key={at} column={column} isHeader>
      {column.label}
    </Cell>
  ));

export const rowCells = <Row,>(columns: readonly ColumnDef<Row>[], row: Row) =>
  columns.map((column, at) => (
    <Cell key={at} column={column}>
      {column.key === undefined ? column.keyAccessor?.(row) : (row[column.key] as ReactNode)}
    </Cell>
  ));
