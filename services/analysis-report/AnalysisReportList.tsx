import { Image, Text } from 'react-native';

import { accent } from '~/core/kit/colors';
import { SimpleListItem } from '~/core/kit/SimpleListItem';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { openDocument } from '~/core/media/openDocument';
import { useListSWR } from '~/core/paging/usePagingSWR';

import { getAnalysisReports } from './endpoints';

/** The reports of the IoT service, each with its files. */
export function AnalysisReportList() {
  const [list] = useListSWR(getAnalysisReports, { method: 'search' });
  return (
    <VirtualList
      {...list}
      keyExtractor={({ reportNo }) => reportNo}
      renderItem={({ item: { reportNo, reportName, reportTime, file }, index }) => (
        <SimpleListItem title={reportName} subTitle={reportNo} titleReverse footerExtra={reportTime} indexSpacing={index} feedback="none">
          {file.map(({ name, url }, at) => (
            <TouchableView key={at} role="link" onPress={() => void openDocument(url)} style={styles.file}>
              <Image source={require('./img/ic_file.png')} />
              <Text style={styles.name}>{name}</Text>
            </TouchableView>
          ))}
        </SimpleListItem>
      )}
    />
  );
}

const styles = StyleSheet.create({
  file: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 40, paddingHorizontal: 12 },
  name: { flex: 1, fontSize: 14, color: accent },
});
