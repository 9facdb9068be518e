import { memo } from 'react';
import { Image, Text, useWindowDimensions, View } from 'react-native';

import { figureSize } from '~/core/figure/figureSize';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import type { Overview } from '../endpoints';

// prettier-ignore
const counters = [
  { field: 'dzsl', name: '电站数量', unit: '个', color: '#E96E71', icon: require('../img/ic_power_station_quantity.png') },
  { field: 'zjrl', name: '装机容量', unit: 'kW', color: '#70C5C1', icon: require('../img/ic_installed_capacity.png') },
  { field: 'jco2', name: '当日减排', unit: '吨', color: '#77CF8D', icon: require('../img/ic_day_emission_reduction.png') },
  { field: 'jtree', name: '当日种植', unit: '亩', color: '#A3D445', icon: require('../img/ic_day_plant.png') },
  { field: 'curddl', name: '当日发电量', unit: 'kWh', color: '#709CED', icon: require('../img/ic_day_power_generation.png') },
  { field: 'curmdl', name: '当月发电量', unit: 'kWh', color: '#B293CE', icon: require('../img/ic_month_power_generation.png') },
  { field: 'curydl', name: '当年发电量', unit: 'kWh', color: '#5BAECB', icon: require('../img/ic_year_power_generation.png') },
  { field: 'totadl', name: '累计发电量', unit: 'kWh', color: '#E8971B', icon: require('../img/ic_total_power_generation.png') },
] as const;

const [FONT, UNIT_FONT] = [13, 12];

export const Counters = memo(function Counters({ overview }: { overview: Overview }) {
  const styles = useThemedStyles(counterStyles, []);
  const width = useWindowDimensions().width / 4 - 4;
  return (
    <View style={styles.grid}>
      {counters.map(({ field, name, unit, color, icon }) => {
        const value = overview[field] ?? '-';
        const fontSize = figureSize([`${value}${unit}`], width, FONT);
        return (
          <View key={field} testID={field} style={styles.counter}>
            <Image source={icon} style={styles.icon} />
            <Text style={[styles.value, { color, fontSize }]}>
              {value}
              <Text style={[styles.unit, { fontSize: Math.min(fontSize, UNIT_FONT) }]}>{unit}</Text>
            </Text>
            <Text style={styles.name}>{name}</Text>
          </View>
        );
      })}
    </View>
  );
});

const counterStyles = styleFactory(theme => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 12, paddingVertical: 4 },
  counter: { width: '25%', alignItems: 'center', gap: 2 },
  icon: { width: 30, height: 30 },
  // Else a Chinese unit makes its line higher than the others, and the names stand unevenly.
  value: { lineHeight: 18, fontWeight: '500', textAlign: 'center' },
  unit: { fontWeight: '400', color: theme.color_text_secondary },
  name: { fontSize: 14, color: theme.color_text_base },
}));
