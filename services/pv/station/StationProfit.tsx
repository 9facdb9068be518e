import { ScrollView, Text, View } from 'react-native';

import { AnalysisCover, AnalysisHud } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { ProgressRing } from '~/core/chart/ProgressRing';
import { Empty } from '~/core/kit/Empty';
import { notifyError } from '~/core/kit/errorNotice';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigationParam } from '~/core/navigation/navigation';

import { getStationIncome, getStationPrices } from '../endpoints';
import { SectionTitle } from '../SectionTitle';
import { useStationScope } from '../useStationScope';
import { useStationPeriod } from './useStationPeriod';

// prettier-ignore
const panels = [
  { title: '补贴电价', color: '#00CC99', tiles: [['gjbt', '国家补贴'], ['cjbt', '市级补贴'], ['sjbt', '省级补贴'], ['qybt', '区域补贴']] },
  { title: '用电电价', color: '#6699CC', tiles: [['jfdj', '尖峰电价'], ['gfdj', '高峰电价'], ['pdj', '平时电价'], ['gdj', '谷电价']] },
] as const;

const rings = [
  { field: 'btsy', name: '补贴收益' },
  { field: 'zfzysy', name: '自发自用收益' },
] as const;

/** The rings are ornament: they stand for no share. */
const RING_FILL = 0.33;

export function StationProfit() {
  const styles = useThemedStyles(profitStyles, []);
  const scope = useStationScope(useNavigationParam('id'));
  const { kind: daytype, ends, bar } = useStationPeriod();
  const prices = useAnalysis(getStationPrices, scope, { onError: notifyError });
  const income = useAnalysis(getStationIncome, { ...scope, daytype, ...ends }, { keepsResult: true, onError: notifyError });
  return (
    <View style={styles.page}>
      <ScrollView bounces={false}>
        {panels.map(({ title, color, tiles }) => (
          <View key={title} style={[styles.panel, { backgroundColor: color }]}>
            <Text style={styles.panelTitle}>{title}</Text>
            {tiles.map(([field, name]) => (
              <View key={field} style={styles.tile}>
                <Text style={styles.tileName}>{name}</Text>
                <Text style={styles.price}>{prices.data?.[field]}</Text>
              </View>
            ))}
          </View>
        ))}
        {prices.data === null && <Empty text="加载失败" onRetry={prices.retry} style={styles.failure} />}
        <SectionTitle title="收益分析" />
        {bar}
        <AnalysisCover analysis={income} style={styles.rings}>
          {rings.map(({ field, name }) => (
            <ProgressRing key={field} testID={field} fill={RING_FILL} size={130} direction="counter-clockwise">
              <Text style={styles.income}>{`${name}\r\n${income.data?.[field] ?? ''}`}</Text>
            </ProgressRing>
          ))}
        </AnalysisCover>
      </ScrollView>
      <AnalysisHud of={[prices]} />
    </View>
  );
}

const profitStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_base },
  panel: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 12, marginHorizontal: 12, padding: 10, borderRadius: 8 },
  panelTitle: { width: '100%', fontSize: 15, fontWeight: '500', color: theme.color_text_base_inverse },
  tile: { flexBasis: '40%', flexGrow: 1, height: 56, padding: 6, borderRadius: 6, backgroundColor: 'rgba(255, 255, 255, 0.2)' },
  tileName: { fontSize: 12, color: theme.color_text_base_inverse },
  price: { fontSize: 18, fontWeight: 'bold', color: theme.color_text_base_inverse, textAlign: 'center' },
  failure: { height: 300 },
  rings: { flexDirection: 'row', justifyContent: 'space-evenly', paddingVertical: 16 },
  income: { fontSize: 14, lineHeight: 22, color: theme.color_text_base, textAlign: 'center' },
}));
