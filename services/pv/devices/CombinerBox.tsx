import { skipToken } from '@tanstack/react-query';
import { range } from 'es-toolkit';
import { useState } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';

import { useAnalysis } from '~/core/analysis/useAnalysis';
import { useHeldAnalysis } from '~/core/analysis/useHeldAnalysis';
import { primary } from '~/core/kit/colors';
import { notifyError } from '~/core/kit/errorNotice';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { Td, Th, Tr } from '~/core/kit/Table';

import { useStationScope } from '../useStationScope';
import { DevicePage, NothingLoaded, type DevicePageProps } from './DevicePage';
import { getCombinerBoxDetail, getCombinerBoxes, type CombinerBoxRecord } from './endpoints';

/** `unknown` stands there while no box is shown. */
const rows = [
  { label: '位置', field: 'wz', unknown: '' },
  { label: '状态', field: 'zt', unknown: '' },
  { label: '母线电压(V)', field: 'bus_U', unknown: '' },
  { label: '温度(℃)', field: 'gen_T', unknown: '' },
  ...range(1, 17).map(string => ({ label: `第${string}路电流(A)`, field: `r${string}_I`, unknown: '-' })),
];

const readings = {
  onError: notifyError,
  isWorthHolding: ({ detail }: { detail?: CombinerBoxRecord | null }) => Object.keys(detail ?? {}).length > 0,
};

export function CombinerBox({ id, ...page }: DevicePageProps) {
  const boxes = useAnalysis(getCombinerBoxes, useStationScope(id));
  const [selected, select] = useState(0);
  const hlxid = boxes.data?.[selected]?.id;
  const [held, load] = useHeldAnalysis(getCombinerBoxDetail, hlxid === undefined ? skipToken : { hlxid }, readings);
  const { detail } = held ?? load.data ?? {};
  if (!boxes.data?.length) {
    return (
      <DevicePage {...page}>
        <NothingLoaded load={boxes} />
      </DevicePage>
    );
  }
  return (
    <DevicePage {...page}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.chipBar} contentContainerStyle={styles.chips}>
        {boxes.data.map(({ name }, at) => (
          <Pressable
            key={at}
            role="radio"
            aria-checked={at === selected}
            onPress={() => (at === selected ? load.retry() : select(at))}
            style={[styles.chip, at === selected && styles.selectedChip]}
          >
            <Text style={[styles.name, at === selected && styles.selectedName]}>{name}</Text>
          </Pressable>
        ))}
      </ScrollView>
      <View style={styles.table}>
        <Tr first>
          <Th first>对象</Th>
          <Th>参数</Th>
        </Tr>
        {rows.map(({ label, field, unknown }, at) => (
          <Tr key={field} testID={field} last={at === rows.length - 1}>
            <Td first>{label}</Td>
            <Td>{detail ? (detail[field] ?? '-') : unknown}</Td>
          </Tr>
        ))}
      </View>
    </DevicePage>
  );
}

const styles = StyleSheet.create({
  chipBar: { flexGrow: 0 },
  chips: { gap: 8, paddingHorizontal: 12 },
  chip: {
    minWidth: 64,
    height: 32,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: primary,
    borderRadius: 4,
  },
  selectedChip: { backgroundColor: primary },
  name: { fontSize: 13, color: primary },
  selectedName: { color: '#FFFFFF' },
  table: { marginTop: 12, marginHorizontal: 12 },
});
