import { skipToken } from '@tanstack/react-query';
import { Image, ScrollView, Text, View } from 'react-native';

import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { darkText } from '~/core/kit/colors';
import { Empty } from '~/core/kit/Empty';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { AuthSelector } from '~/core/login/auth';
import { useNavigation } from '~/core/navigation/navigation';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { useAppSelector } from '~/core/store/hooks';

import wiring from '../img/ic_wiring.png';
import { Bar, layout } from '../layout';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { getDiagrams } from './endpoints';

function Diagrams() {
  const { navigate } = useNavigation();
  const [unit, , units] = useFactory();
  const sysUserNo = useAppSelector(state => AuthSelector.user(state)?.userNo);
  const diagrams = useAnalysis(getDiagrams, unit && sysUserNo ? { sysUserNo, dwbm: unit.subburo } : skipToken, {
    waitsFor: [units],
  });
  return (
    <View style={layout.fill}>
      <Bar>
        <FactoryPicker style={layout.fill} />
      </Bar>
      {diagrams.loading ? (
        <Empty text="加载中..." loading singleContent={false} />
      ) : diagrams.data?.length ? (
        <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.tiles}>
          {diagrams.data.map(({ id, name }, at) => (
            <View key={at} style={styles.place}>
              <TouchableView role="button" onPress={() => navigate('WiringDiagram', { id })} style={styles.tile}>
                <Text numberOfLines={2} style={styles.name}>
                  {name}
                </Text>
                <Image source={wiring} style={styles.icon} />
              </TouchableView>
            </View>
          ))}
        </ScrollView>
      ) : (
        <AnalysisEmpty analysis={diagrams} emptyText="暂无数据" />
      )}
    </View>
  );
}

export const RunningMonitor = withAuthCheck(Diagrams, 'architectureRunningMonitor');

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', paddingEnd: 5, paddingBottom: 5 },
  place: { width: '50%', paddingStart: 5, paddingTop: 5 },
  tile: { height: 100, justifyContent: 'space-between', padding: 8, borderRadius: 5, backgroundColor: 'white' },
  name: { fontSize: 12, lineHeight: 16, color: darkText },
  icon: { alignSelf: 'center', width: 53, height: 45 },
});
