import type { ReactNode } from 'react';
import { Image, Text, View } from 'react-native';

import { accent, darkText, separator } from '~/core/kit/colors';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';

import type { Usage } from '../records';
import { formatNumValue } from './formatNumValue';
import type { UsageKind } from './usageKinds';

const widths = [1, 1.2, 1.2];

const Line = ({ cells, children }: { cells: string[]; children?: ReactNode }) => (
  <Row style={styles.line}>
    <View style={styles.label}>{children}</View>
    {widths.map((flex, at) => (
      <Text key={at} style={[styles.cell, { flex }]}>
        {cells[at]}
      </Text>
    ))}
  </Row>
);

export function UsageBlock({ kind: { word, unit, pictures }, usage }: { kind: UsageKind; usage: Usage }) {
  const labels = [
    ['values', `${word}量（${unit}）`],
    ['charges', `${word}费（元）`],
  ] as const;
  return (
    <View style={styles.block}>
      <Row style={styles.head}>
        <Image source={pictures.title} style={styles.picture} />
        <Text style={styles.title}>{`${word}量${word}费`}</Text>
        <Text style={styles.small}>
          {`剩余可用${word}量`}
          <Text style={styles.available}>{`  ${formatNumValue(usage.available)}  `}</Text>
          {unit}
        </Text>
      </Row>
      <Line cells={['昨日', '本月', '上月']} />
      {labels.map(([key, label]) => (
        <Line key={key} cells={usage[key].map(formatNumValue)}>
          <Image source={pictures[key]} style={styles.picture} />
          <Text style={styles.small}>{label}</Text>
        </Line>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { paddingHorizontal: 12, backgroundColor: 'white' },
  head: { gap: 6, paddingVertical: 10 },
  picture: { width: 22, height: 22 },
  title: { flex: 1, fontSize: 15, fontWeight: 'bold', color: darkText },
  small: { fontSize: 12, color: darkText },
  available: { fontSize: 16, fontWeight: 'bold', color: accent },
  line: { paddingVertical: 8, borderTopWidth: StyleSheet.hairlineWidth, borderColor: separator },
  label: { flex: 1.5, alignItems: 'center', gap: 2 },
  cell: { fontSize: 14, color: darkText, textAlign: 'center' },
});
