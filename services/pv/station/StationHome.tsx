import { Image, Text, useWindowDimensions, View } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { call } from '~/core/api/call';
import { ProgressRing } from '~/core/chart/ProgressRing';
import { ScrollView } from '~/core/chart/ScrollView';
import { figureSize } from '~/core/figure/figureSize';
import { Empty } from '~/core/kit/Empty';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigationParam } from '~/core/navigation/navigation';

import { chartOption, POWER } from '../chartOption';
import { getStationEnergy, getStationPower, getStationProfile } from '../endpoints';
import type { ChartSeries } from '../QuotedChartSeries';
import { SectionTitle } from '../SectionTitle';
import { stationPicture } from '../stationPicture';
import { useStationScope, type StationScope } from '../useStationScope';

const stationHome = {
  name: 'pv/station-home',
  load: async (scope: StationScope, options: { signal: AbortSignal }) => ({
    profile: await call(getStationProfile, scope, options),
    energy: await call(getStationEnergy, scope, options),
    power: await call(getStationPower, scope, options),
  }),
};

const statusItems = [
  { field: 'zjrl', label: '装机容量：', unit: 'kWp', icon: require('../img/ic_status_capacity.png') },
  { field: 'yxzt', label: '运行状态：', unit: '', icon: require('../img/ic_status_state.png') },
  { field: 'ssgl', label: '实时功率：', unit: 'kW', icon: require('../img/ic_status_power.png') },
  { field: 'tysj', label: '投运时间：', unit: '', icon: require('../img/ic_status_date.png') },
  { field: 'jco2', label: '当日减排：', unit: '吨', icon: require('../img/ic_status_emission.png') },
  { field: 'jtree', label: '当日种植：', unit: '亩', icon: require('../img/ic_status_plant.png') },
] as const;

const columns = [
  { name: '当日发电量', hours: 'daymf', generated: 'dayele', fill: 'daypct' },
  { name: '当月发电量', hours: 'monthmf', generated: 'monthele', fill: 'monthpct' },
  { name: '当年发电量', hours: 'yearmf', generated: 'yearele', fill: 'yearptc' },
] as const;

const powerOption = ({ power: { cat, data } }: { power: ChartSeries }) =>
  chartOption({ ...POWER, categoryName: '时间', categories: cat, series: { 实时功率: data }, grid: { bottom: '0%' } });

export function StationHome() {
  const styles = useThemedStyles(homeStyles, []);
  const width = useWindowDimensions().width / columns.length - 8;
  const home = useAnalysis(stationHome, useStationScope(useNavigationParam('id')));
  if (!home.data) return <Empty text={home.loading ? '加载中...' : '加载失败'} retry={!home.loading} onRetry={home.retry} />;
  const { profile, energy } = home.data;
  const energies = columns.map(({ generated }) => `${energy[generated] ?? '-'}kWh`);
  const fontSize = figureSize(energies, width, 14);
  return (
    <ScrollView bounces={false} style={styles.page}>
      <Image source={stationPicture(profile.gfdzpicstr, require('../img/default_station.png'))} style={styles.picture} />
      <View style={styles.status}>
        {statusItems.map(({ field, label, unit, icon }) => (
          <View key={field} style={styles.item}>
            <Image source={icon} style={styles.icon} />
            <Text style={styles.itemText}>{`${label}${profile[field] ?? '-'}${unit}`}</Text>
          </View>
        ))}
      </View>
      <SectionTitle title="发电量（kWh）" />
      <View style={styles.columns}>
        {columns.map(({ name, hours, generated, fill }, at) => (
          <View key={name} style={styles.column}>
            <ProgressRing fill={Number.parseFloat(String(energy[fill]))} size={90} direction="counter-clockwise">
              <Text style={styles.hours}>{`满发小时\r\n${energy[hours] ?? '-'}h`}</Text>
            </ProgressRing>
            <Text testID={generated} style={[styles.energy, { fontSize }]}>
              {energies[at]}
            </Text>
            <Text style={styles.name}>{name}</Text>
          </View>
        ))}
      </View>
      <SectionTitle title="实时功率（kW）" />
      <AnalysisChart analysis={home} draw={powerOption} height={120} />
    </ScrollView>
  );
}

const homeStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_base },
  picture: { width: '100%', height: 120 },
  status: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 10, padding: 12, backgroundColor: '#A9C4CF' },
  item: { width: '50%', flexDirection: 'row', alignItems: 'center', gap: 6 },
  icon: { width: 15, height: 15 },
  itemText: { flex: 1, fontSize: 13, fontWeight: '500', color: theme.color_text_base_inverse },
  columns: { flexDirection: 'row', paddingVertical: 6 },
  column: { flex: 1, alignItems: 'center' },
  hours: { fontSize: 12, color: theme.color_text_base, textAlign: 'center' },
  energy: { marginTop: 8, color: theme.brand_primary },
  name: { marginTop: 2, fontSize: 13, color: theme.color_text_secondary },
}));
