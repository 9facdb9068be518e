import { memo } from 'react';
import { useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';

import { Row } from '~/core/kit/Row';
import { cellWidths } from '~/core/kit/TableList';
import { TouchableView } from '~/core/kit/TouchableView';

import { Cell, TableBorder, type CellContent } from './tablePieces';

/** A table is its columns: each a head, what a row shows under it, and its share of the width, which is 1 unless given. */
export type Columns<Item> = readonly (readonly [head: string, cell: (item: Item, index: number) => CellContent, share?: number])[];

/** Among so many columns a date or a month's kWh would break in the middle on a phone. */
const isDense = (columns: readonly unknown[]) => columns.length > 5;

const Heads = <Item,>({ columns }: { columns: Columns<Item> }) => (
  <Row>
    {columns.map(([head, , share], at) => (
      <Cell key={at} t dense={isDense(columns)} flex={share}>
        {head}
      </Cell>
    ))}
  </Row>
);

interface RowProps<Item> {
  columns: Columns<Item>;
  item: Item;
  index: number;
  onPress?: (item: Item) => void;
}

/** On either side of a table, and what a cell keeps free beside its figure. */
const [MARGIN, CELL_SPACE] = [12, 2];

function PlainRow<Item>({ columns, item, index, onPress }: RowProps<Item>) {
  const shares = columns.map(([, , flex]) => ({ flex }));
  const widths = cellWidths(shares, useWindowDimensions().width - 2 * MARGIN);
  const cells = (
    <Row>
      {columns.map(([, cell, share], at) => (
        <Cell key={at} dense={isDense(columns)} flex={share} room={widths[at]! - CELL_SPACE}>
          {cell(item, index)}
        </Cell>
      ))}
    </Row>
  );
  return (
    <TableBorder style={{ borderTopWidth: index === 0 ? 1 : 0, backgroundColor: 'white' }}>
      {index === 0 && <Heads columns={columns} />}
      {onPress ? (
        <TouchableView role="button" onPress={() => onPress(item)}>
          {cells}
        </TouchableView>
      ) : (
        cells
      )}
    </TableBorder>
  );
}

/** A row as the item of a list. The first carries the heads, which so scroll with it. */
export const EnergyTableRow = memo(PlainRow) as typeof PlainRow;

/** A table that is short enough to be drawn whole. Without rows it shows its heads. */
export function EnergyTable<Item>({
  columns,
  rows,
  style,
}: {
  columns: Columns<Item>;
  rows: readonly Item[];
  style?: StyleProp<ViewStyle>;
}) {
  return (
    <View style={style}>
      {rows.length === 0 && (
        <TableBorder>
          <Heads columns={columns} />
        </TableBorder>
      )}
      {rows.map((item, index) => (
        <EnergyTableRow key={index} columns={columns} item={item} index={index} />
      ))}
    </View>
  );
}
