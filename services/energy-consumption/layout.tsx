import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { Text, View, type ViewProps } from 'react-native';

import { AnalysisHud } from '~/core/analysis/AnalysisView';
import { ScrollView, type ScrollViewProps } from '~/core/chart/ScrollView';
import { darkText, primary } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import type { Prerequisite } from '~/core/state/Prerequisite';

/** A scrolling column of blocks, under a HUD while one of `hud` loads. */
export const Page = ({ hud = [], ...props }: ScrollViewProps & { hud?: readonly Prerequisite[] }) => (
  <View style={styles.fill}>
    <ScrollView bounces={!!props.refreshControl} contentContainerStyle={styles.page} {...props} />
    <AnalysisHud of={hud} />
  </View>
);

/** White; the last of a page fills the rest of it. */
export const Block = ({ last, style, ...props }: ViewProps & { last?: boolean }) => (
  <View {...props} style={[styles.block, last && styles.last, style]} />
);

/** The box of what is analysed, and that of the energy type at half its width. */
export const PickerPair = ({ children: [subject, kind] }: { children: [ReactNode, ReactNode] }) => (
  <View style={styles.row}>
    <View style={styles.subject}>{subject}</View>
    <View style={styles.fill}>{kind}</View>
  </View>
);

/** Its children stand at the other end of the line. */
export const BlockTitle = ({ title, children }: { title: string; children?: ReactNode }) => (
  <View style={styles.row}>
    <LinearGradient colors={['#B2CFFF', primary]} style={styles.bar} />
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { flexGrow: 1, gap: 8 },
  block: { gap: 10, padding: 12, backgroundColor: 'white' },
  last: { flexGrow: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  subject: { flex: 2 },
  bar: { width: 4, height: 16, borderRadius: 2 },
  title: { flex: 1, fontSize: 15, fontWeight: 'bold', color: darkText },
});
