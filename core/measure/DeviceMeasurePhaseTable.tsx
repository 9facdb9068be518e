import { memo } from 'react';
import { useWindowDimensions } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { Td, Th, Tp, Tr } from '~/core/kit/Table';

import { HIGHLIGHT, MeasureCell, ROW_HEIGHT } from './MeasureCell';
import { getMeasuerPhaseName, getMeasureItemOfPhaseGroup, type MeasurePhase, type MeasurePhaseGroup } from './measureItem';

const NAME_WIDTH = 100;
/** Of its column, so that the neighbours stand apart. */
const FIGURE_SHARE = 0.8;
const TOTAL_FIRST = ['t', 'a', 'b', 'c'] as const;

interface DeviceMeasurePhaseTableProps {
  data: readonly MeasurePhaseGroup[];
  /** Unless given, those that some row has an item for. */
  phases?: readonly MeasurePhase[];
}

/** A row for each quantity, a column for each phase. */
export const DeviceMeasurePhaseTable = memo(function DeviceMeasurePhaseTable({
  data,
  phases = TOTAL_FIRST.filter(phase => data.some(group => getMeasureItemOfPhaseGroup(group, phase))),
}: DeviceMeasurePhaseTableProps) {
  const room = ((useWindowDimensions().width - NAME_WIDTH) / phases.length) * FIGURE_SHARE;
  return (
    <Tp border={false} styles={tableStyles}>
      <Tr>
        <Th width={NAME_WIDTH} />
        {phases.map(phase => (
          <Th key={phase}>{getMeasuerPhaseName(phase)}</Th>
        ))}
      </Tr>
      {data.map(group => (
        <Tr key={group.name}>
          <Td width={NAME_WIDTH} style={styles.name}>
            {group.unit ? `${group.name}（${group.unit}）` : group.name}
          </Td>
          {phases.map(phase => {
            const item = getMeasureItemOfPhaseGroup(group, phase);
            return <Td key={phase}>{item && <MeasureCell item={item} room={room} style={styles.cell} />}</Td>;
          })}
        </Tr>
      ))}
    </Tp>
  );
});

const tableStyles = StyleSheet.create({
  th: { height: ROW_HEIGHT, backgroundColor: HIGHLIGHT },
  td: { minHeight: ROW_HEIGHT, paddingHorizontal: 0, paddingVertical: 0 },
  tdText: { fontSize: 11 },
});

const styles = StyleSheet.create({
  // Two lines at the phone's largest font are higher than a row.
  name: { paddingHorizontal: 2, paddingVertical: 3 },
  cell: { flex: 1, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
});
