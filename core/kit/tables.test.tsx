/*
 * Renders tables with different record shapes, cell widths and nested settings, and compares the
 * drawn texts and flattened styles. Cells are found by their text or test id, so the checks rest
 * on what a user would see and not on the component tree.
 */
import { render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { Td, Tp, Tr } from './Table';
import { TableList, type TableColumn } from './TableList';

// The extractor comes first, then `dataIndex`, then `key`: the first record shows 一厂 under `name`
// though it also has `other`, and the second, without `name`, falls back to `other`. An array is
// read by column position, so 三厂 and 7 come from places 1 and 2.
test('a cell shows what its column names, whatever form the record has', () => {
  const columns: TableColumn<object>[] = [
    { title: '序号', dataExtractor: (_, row, column) => `${row}.${column}` },
    { title: '名称', dataIndex: 'name', key: 'other' },
    { title: '电量', key: 'power' },
  ];
  const records = [{ name: '一厂', other: '不显示', power: 0 }, { other: '二厂' }, ['不显示', '三厂', 7], {}];
  // The pattern needs at least one character, so a cell without a value adds nothing to the list.
  // The raw children are compared, which keeps a power of 0 a number.
  const texts = () => screen.getAllByText(/./).map(text => text.props.children);
  const { rerender } = render(<TableList columns={columns} data={records.slice(0, 2)} />);
  expect(texts()).toEqual(['序号', '名称', '电量', '0.0', '一厂', 0, '1.0', '二厂']);
  rerender(<TableList columns={columns} data={records.slice(2)} />);
  expect(texts()).toEqual(['序号', '名称', '电量', '0.0', '三厂', 7, '1.0']);
});

test('a figure that is too long for its column is written smaller, and a short one as always', () => {
  render(
    <TableList columns={[{ key: 'power', width: 80 }]} data={['12.5', '790037000.37', '一厂一厂一厂一厂一厂'].map(power => ({ power }))} />,
  );
  // The column has no title, so the three sizes belong to the three records in order. Only the
  // long figure shrinks, to 11.5; the long name stays at 14.
  const sizes = screen.getAllByText(/./).map(text => StyleSheet.flatten(text.props.style).fontSize);
  expect(sizes).toEqual([14, 11.5, 14]);
});

test('inner table settings add to the outer ones', () => {
  render(
    <Tp border={false} styles={{ td: { margin: 1, padding: 1 }, tdText: { color: 'red' } }}>
      <Tp styles={{ td: { padding: 2 } }}>
        <Tr first>
          <Td testID="cell" width={50} flex={2}>
            值
          </Td>
        </Tr>
      </Tp>
    </Tp>,
  );
  // The inner padding of 2 replaces the outer 1, while the outer margin, text colour and missing
  // border still hold. A width given to the cell wins over its `flex`.
  const cell = StyleSheet.flatten(screen.getByTestId('cell').props.style);
  expect(cell).toMatchObject({ margin: 1, padding: 2, width: 50 });
  expect([cell.flex, cell.borderLeftWidth]).toEqual([undefined, undefined]);
  expect(screen.getByText('值')).toHaveStyle({ color: 'red' });
});
