/*
 * Shows the table parts, from single cells to a long list. On top stand a week of tappable cells,
 * a horizontally scrolled table and a small one without border. Below them a `TableList` shows the
 * data chosen in the control. `table` picks the data by position, and `day` remembers the pressed
 * cell.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';

import { Cell } from '~/core/kit/Cell';
import { Empty } from '~/core/kit/Empty';
import { Row } from '~/core/kit/Row';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { Td, Th, Tp, Tr } from '~/core/kit/Table';
import { TableList, type TableColumn } from '~/core/kit/TableList';

/**
 * All fields are optional, so that `{}` is a valid row and shows how the columns cope with missing
 * values.
 */
interface Bill {
  name?: string;
  power?: number;
  fee?: string;
}

/**
 * The columns name their source in three ways: a function of the row and its index, `dataIndex`,
 * or `key`. The first counts from 1 by adding 1 to the index. The `\n` breaks the title into two
 * lines.
 */
const columns: TableColumn<Bill>[] = [
  { title: '序号', width: 50, dataExtractor: (_, index) => index + 1 },
  { title: '企业名称', dataIndex: 'name', flex: 2 },
  { title: '总电量\n(kWh)', key: 'power' },
  { title: '电费(元)', dataIndex: 'fee' },
];
/**
 * Row 0 is 第1纺织厂 with 1200, and the last of the 500 has 1699.
 */
const bills: Bill[] = Array.from({ length: 500 }, (_, index) => ({ name: `第${index + 1}纺织厂`, power: 1200 + index, fee: '980.50' }));
/**
 * The control lists the keys and the table takes the value at the same position, so both follow
 * the order written here. 三行 mixes very long values, an empty row and an ordinary one; 没有 passes
 * null instead of an empty array.
 */
const tables: Record<string, readonly Bill[] | null> = {
  正常: bills,
  三行: [{ name: '江南重型机械制造有限责任公司第二分厂动力车间', power: 123456789, fee: '123456789.00' }, {}, bills[2]!],
  没有: null,
};

export default function Tables() {
  const [table, setTable] = useState(0);
  // Holds the pressed quota as a string and is compared with `String(quota)`. The initial empty
  // string marks no cell, since even the undefined quota turns into 'undefined'.
  const [day, setDay] = useState('');
  return (
    <View style={{ flex: 1 }}>
      <View style={{ padding: 8, gap: 8 }}>
        <SegmentedControl values={Object.keys(tables)} selectedIndex={table} onValueChange={(_, index) => setTable(index)} />
        <View>
          <Row>
            {['一', '二', '三', '四', '五', '六', '日'].map(name => (
              <Cell key={name} t data={name} />
            ))}
          </Row>
          <Row>
            {[1, 2, 3, 4, 5, undefined, 7].map((quota, index) => (
              <Cell
                key={index}
                data={quota}
                formatter={value => (value === undefined ? '' : `${value} 度`)}
                enable
                onPress={value => setDay(String(value))}
                style={String(quota) === day && { backgroundColor: '#BAE7FF' }}
              />
            ))}
          </Row>
        </View>
        <ScrollView horizontal>
          <Tp styles={{ th: { backgroundColor: '#E6F7FF' } }}>
            <View>
              <Tr first>
                {['相别', '电压(V)', '电流(A)', '有功功率(kW)', '功率因数'].map((name, index) => (
                  <Th key={name} first={!index} width={110}>
                    {name}
                  </Th>
                ))}
              </Tr>
              <Tr last>
                {['A', 221.4, 15.2, 3.31, 0.98].map((value, index) => (
                  <Td key={index} first={!index} width={110}>
                    {value}
                  </Td>
                ))}
              </Tr>
            </View>
          </Tp>
        </ScrollView>
        <Tp border={false}>
          <Tr first>
            {['无', '边', '框'].map((name, index) => (
              <Td key={name} first={!index}>
                {name}
              </Td>
            ))}
          </Tr>
        </Tp>
      </View>
      <TableList columns={columns} data={Object.values(tables)[table]} ListEmptyComponent={<Empty text="没有数据" />} />
    </View>
  );
}
