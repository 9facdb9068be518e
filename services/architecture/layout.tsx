import type { ReactNode } from 'react';
import { Text, View, type StyleProp, type ViewStyle } from 'react-native';

import { ScrollView } from '~/core/chart/ScrollView';
import { darkText, separator } from '~/core/kit/colors';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { StyleSheet } from '~/core/kit/StyleSheet';

/** The white strip with a screen's pickers. */
export const Bar = ({ children }: { children: ReactNode }) => <View style={styles.bar}>{children}</View>;

/** What scrolls under the strip, with its charts. */
export const BarPage = ({ bar, children }: { bar: ReactNode; children: ReactNode }) => (
  <View style={styles.page}>
    <Bar>{bar}</Bar>
    <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
      {children}
    </ScrollView>
  </View>
);

/** Its children stand at the other end of the line. */
export const Title = ({ text, children }: { text: string; children?: ReactNode }) => (
  <View style={styles.titleRow}>
    <Text role="heading" style={styles.title}>
      {text}
    </Text>
    {children}
  </View>
);

interface SegmentsProps<Option> {
  options: readonly Option[];
  value: Option;
  onValueChange: (option: Option) => void;
  style?: StyleProp<ViewStyle>;
}

/** A choice among a few named records. */
export const Segments = <Option extends { name: string }>({ options, value, onValueChange, style }: SegmentsProps<Option>) => (
  <SegmentedControl
    values={options.map(option => option.name)}
    selectedIndex={options.indexOf(value)}
    onValueChange={(_, index) => onValueChange(options[index] ?? value)}
    style={style}
  />
);

export const layout = StyleSheet.create({
  fill: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
});

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  bar: {
    ...layout.row,
    minHeight: 48,
    paddingHorizontal: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: separator,
    backgroundColor: 'white',
  },
  content: { flexGrow: 1, gap: 10, padding: 12 },
  titleRow: { ...layout.row, marginTop: 4 },
  title: { fontSize: 15, fontWeight: 'bold', color: darkText },
});
