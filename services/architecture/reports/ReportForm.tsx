/*
 * Shows the reports of the chosen factory below a picker bar and opens a report's document when
 * its row is tapped. The form takes the active unit from useFactory and hands its id to the paged
 * list, whose request sends it on as dwbm. As long as the units have no items, a placeholder drawn
 * from their loading state takes the list's place.
 */
import { Text, View } from 'react-native';

import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { call } from '~/core/api/call';
import { darkText, lightText, separator } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { openDocument } from '~/core/media/openDocument';
import { usePagingListState } from '~/core/paging/usePagingListState';

import { Bar, layout } from '../layout';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { getReports, type Report } from './endpoints';

const renderReport = ({ item }: { item: Report }) => (
  <TouchableView role="link" onPress={() => void openDocument(item.url)} style={styles.row}>
    <Text numberOfLines={1} style={styles.name}>
      {item.reportName}
    </Text>
    <Text style={styles.cycle}>{item.timeCycle}</Text>
  </TouchableView>
);

function Reports({ dwbm }: { dwbm?: string }) {
  const [list] = usePagingListState<Report>({
    // Without a dwbm the request answers with an empty page and sends no call.
    request: (start, limit, options) => (dwbm ? call(getReports, { start, limit, dwbm }, options) : []),
  });
  return <VirtualList {...list} renderItem={renderReport} />;
}

export function ReportForm() {
  const [unit, , units] = useFactory();
  // The unit's id is also the list's key, so choosing another unit mounts a new Reports, and no
  // rows or paging position of the former unit carry over.
  return (
    <View style={layout.fill}>
      <Bar>
        <FactoryPicker style={layout.fill} />
      </Bar>
      {units.items ? <Reports key={unit?.id} dwbm={unit?.id} /> : <AnalysisEmpty analysis={units} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    height: 66,
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 20,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: separator,
    backgroundColor: 'white',
  },
  name: { fontSize: 15, color: darkText },
  cycle: { fontSize: 12, color: lightText },
});
