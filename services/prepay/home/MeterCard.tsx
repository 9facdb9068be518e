import { Image, Text, View } from 'react-native';

import { accent, darkText, lightText } from '~/core/kit/colors';
import { Icon } from '~/core/kit/Icon';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

import type { MeterRecord } from '../records';
import { formatNumValue } from './formatNumValue';
import type { UsageKind } from './usageKinds';

export const MeterCard = ({ kind, meter, onPress }: { kind: UsageKind; meter: MeterRecord; onPress: () => void }) => (
  <TouchableView role="button" onPress={onPress} style={styles.card}>
    <View style={styles.meter}>
      <Image source={kind.pictures.meter} style={styles.picture} />
      <Text style={styles.name}>{meter.name}</Text>
    </View>
    {Object.entries({ 最近抄表示数: meter.value, 上次抄表示数: meter.preValue }).map(([label, value]) => (
      <View key={label} style={styles.reading}>
        <Text style={styles.name}>{label}</Text>
        <Text style={styles.value}>
          {formatNumValue(value)}
          <Text style={styles.unit}>{`  （${kind.unit}）`}</Text>
        </Text>
      </View>
    ))}
    <Icon.Arrow direction="forward" size="sm" color={lightText} />
  </TouchableView>
);

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', paddingVertical: 12, paddingHorizontal: 8, backgroundColor: 'white' },
  meter: { width: 100, alignItems: 'center', gap: 4 },
  picture: { width: 36, height: 36 },
  name: { fontSize: 12, color: darkText, textAlign: 'center' },
  reading: { flex: 1, alignItems: 'center', gap: 8 },
  value: { fontSize: 14, fontWeight: 'bold', color: accent, textAlign: 'center' },
  unit: { fontSize: 10, fontWeight: 'normal', color: lightText },
});
