import { chunk } from 'es-toolkit';
import type { ReactNode } from 'react';
import { Pressable, Text, View, type StyleProp, type ViewStyle } from 'react-native';

import { primary } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';

export type CardValue = readonly [label: string, value: string | number | null | undefined, unit?: string];

export interface DeviceCardProps {
  /** At the left. */
  picture?: ReactNode;
  title?: string | number;
  /** At the right of the title. */
  tag?: ReactNode;
  /** In lines of two. */
  values: readonly CardValue[];
  /** Between a label and its value. */
  afterLabel?: string;
  beforeUnit?: string;
  /** In place of an absent value. */
  missing?: string;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A station, inverter or meter in a list. */
export function DeviceCard(props: DeviceCardProps) {
  const { picture, title, tag, values, afterLabel = ' ', beforeUnit = '', missing = '-', onPress, style } = props;
  const Area = onPress ? Pressable : View;
  return (
    <Area {...(onPress && { role: 'button', onPress })} style={[styles.card, style]}>
      {picture}
      <View style={styles.body}>
        <View style={styles.head}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          {tag}
        </View>
        {chunk(values, 2).map((line, at) => (
          <View key={at} style={styles.line}>
            {line.map(([label, value, unit]) => (
              // Where the half is too narrow, the value goes below its label as a whole.
              <View key={label} style={styles.pair}>
                <Text style={styles.label}>{label + afterLabel}</Text>
                <Text style={styles.value}>
                  {value ?? missing}
                  {unit ? <Text style={styles.unit}>{beforeUnit + unit}</Text> : null}
                </Text>
              </View>
            ))}
          </View>
        ))}
      </View>
    </Area>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: 12, backgroundColor: '#FFFFFF' },
  body: { flex: 1, gap: 6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 2 },
  title: { flex: 1, fontSize: 15, fontWeight: '500', color: 'rgba(0, 0, 0, 0.85)' },
  line: { flexDirection: 'row' },
  pair: { width: '50%', flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline' },
  label: { fontSize: 11, color: 'rgba(0, 0, 0, 0.45)' },
  value: { fontSize: 12, color: primary },
  unit: { fontSize: 9, color: 'rgba(0, 0, 0, 0.45)' },
});
