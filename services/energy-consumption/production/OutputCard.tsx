import { memo } from 'react';
import { View } from 'react-native';

import { Cell, TableBorder, TableTitleRow, type CellContent } from '~/core/energy/tablePieces';
import { useFieldInput } from '~/core/form/useFieldInput';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';

import type { ProductionRecord } from '../state/endpoints';
import { pathOf, type FigureName } from './figures';

const UPPER_HEADS = ['生产日期', '产品', '产品单位', '生产单元'];
const LOWER_HEADS = ['生产排班', '计划产量', '实际产量', '实际产值\n(万元)'];

interface FigureCellProps {
  record: ProductionRecord;
  field: FigureName;
  name: string;
}

function FigureCell({ record: { uuid, date }, field, name }: FigureCellProps) {
  const { value, onChange } = useFieldInput(pathOf(uuid, field), { fieldName: `${date ?? ''} ${name}` }).input;
  return (
    <Cell label={`${date ?? ''} ${name}`} onChangeText={onChange}>
      {value as CellContent}
    </Cell>
  );
}

/** One day's output of one product. */
export const OutputCard = memo(function OutputCard({ record }: { record: ProductionRecord }) {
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
          <FigureCell record={record} field="sjcl" name="实际产量" />
          <FigureCell record={record} field="sjcz" name="实际产值" />
        </Row>
      </TableBorder>
    </View>
  );
});

const styles = StyleSheet.create({ card: { marginTop: 10, marginHorizontal: 12, padding: 10, borderRadius: 6, backgroundColor: 'white' } });
