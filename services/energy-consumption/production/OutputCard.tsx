import { memo } from 'react';
import { View } from 'react-native';

import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { Cell, TableBorder, TableTitleRow } from '~/services/energy/tablePieces';

import type { ProductionRecord } from '../state/endpoints';
import type { Typed } from './edits';

const UPPER_HEADS = ['生产日期', '产品', '产品单位', '生产单元'];
const LOWER_HEADS = ['生产排班', '计划产量', '实际产量', '实际产值\n(万元)'];

interface Props {
  record: ProductionRecord;
  typed?: Typed;
  onType: (uuid: string, typed: Typed) => void;
}

/** One day's output of one product. */
export const OutputCard = memo(function OutputCard({ record, typed, onType }: Props) {
  const input = (field: keyof Typed, name: string) => (
    <Cell label={`${record.date ?? ''} ${name}`} onChangeText={text => onType(record.uuid, { [field]: text })}>
      {typed?.[field] ?? record[field]}
    </Cell>
  );
  return (
    <View style={styles.card}>
      <TableBorder>
        <TableTitleRow data={UPPER_HEADS} />
        <Row>
          <Cell>{record.date}</Cell>
          <Cell>{record.cpmc}</Cell>
          <Cell>{record.jldw}</Cell>
          <Cell>{record.scdymc}</Cell>
        </Row>
        <TableTitleRow data={LOWER_HEADS} />
        <Row>
          <Cell>{record.scbzmc}</Cell>
          <Cell>{record.jhcl}</Cell>
          {input('sjcl', '实际产量')}
          {input('sjcz', '实际产值')}
        </Row>
      </TableBorder>
    </View>
  );
});

const styles = StyleSheet.create({ card: { marginTop: 10, marginHorizontal: 12, padding: 10, borderRadius: 6, backgroundColor: 'white' } });
