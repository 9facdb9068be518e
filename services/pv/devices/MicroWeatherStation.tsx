import { Text, View } from 'react-native';

import { useAnalysis } from '~/core/analysis/useAnalysis';
import { StyleSheet } from '~/core/kit/StyleSheet';

import { useStationScope } from '../useStationScope';
import { DevicePage, NothingLoaded, type DevicePageProps } from './DevicePage';
import { getWeather, type WeatherStationRecord } from './endpoints';

const blocks: { title: string; field: keyof WeatherStationRecord; unit?: string; color: string }[] = [
  { title: '辐照度', field: 'fzd', unit: 'w/㎡', color: '#7FC9F3' },
  { title: '风速', field: 'fs', unit: 'm/s', color: '#A992FF' },
  { title: '风向', field: 'fx', color: '#FFC6B3' },
  { title: '环境温度', field: 'hjwd', unit: '℃', color: '#01C8F7' },
  { title: '湿度', field: 'sd', unit: '%', color: '#6FF3B5' },
  { title: '气压', field: 'qy', unit: 'Pa', color: '#F2E079' },
];

export interface MicroWeatherStationProps extends DevicePageProps {
  /** In place of an absent value. */
  missing?: string;
  beforeUnit?: string;
}

export function MicroWeatherStation({ id, missing = '-', beforeUnit = '', ...page }: MicroWeatherStationProps) {
  const load = useAnalysis(getWeather, useStationScope(id));
  const weather = load.data;
  if (!weather) return <NothingLoaded load={load} />;
  return (
    <DevicePage {...page}>
      <View style={styles.blocks}>
        {blocks.map(({ title, field, unit, color }) => (
          <View key={field} style={[styles.block, { backgroundColor: color }]}>
            <Text style={styles.title}>{title}</Text>
            <Text style={styles.value}>{`${weather[field] ?? missing}${unit ? beforeUnit + unit : ''}`}</Text>
          </View>
        ))}
      </View>
    </DevicePage>
  );
}

const styles = StyleSheet.create({
  blocks: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, paddingHorizontal: 12 },
  block: { flexGrow: 1, flexBasis: '40%', height: 100, alignItems: 'center', justifyContent: 'center', gap: 8, borderRadius: 8 },
  title: { fontSize: 14, color: 'rgba(0, 0, 0, 0.65)' },
  value: { fontSize: 20, fontWeight: '600', color: 'rgba(0, 0, 0, 0.85)' },
});
