import type { ReactElement } from 'react';
import { View } from 'react-native';

import { AnalysisCover, AnalysisEmpty } from '~/core/analysis/AnalysisView';
import type { Analysis } from '~/core/analysis/useAnalysis';
import { NEAR, VirtualList } from '~/core/list/VirtualList';

import { EnergyTableRow, type Columns } from '../EnergyTable';

interface Props<Item> {
  analysis: Analysis<readonly Item[]>;
  columns: Columns<Item>;
  header?: ReactElement;
  /** The room below the last row, for what lies over the table. */
  clearance?: number;
  onPress?: (item: Item) => void;
}

/** The rows of an analysis as a long table. Rows of former inputs are dimmed until those of the present ones are there. */
export function AnalysisTable<Item>({ analysis, columns, header, clearance = 12, onPress }: Props<Item>) {
  return (
    <AnalysisCover analysis={analysis.data?.length ? analysis : {}} style={{ flex: 1 }}>
      <VirtualList
        data={analysis.data}
        drawDistance={NEAR}
        ListHeaderComponent={header}
        ListEmptyComponent={<AnalysisEmpty analysis={analysis} emptyText="没有数据" />}
        ListFooterComponent={<View style={{ height: clearance }} />}
        renderItem={({ item, index }) => <EnergyTableRow columns={columns} item={item} index={index} onPress={onPress} />}
      />
    </AnalysisCover>
  );
}
