import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { darkText, primary } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';

/** Its children stand at the right. */
export const SectionTitle = ({ title, children }: { title: string; children?: ReactNode }) => (
  <View style={styles.row}>
    <View style={styles.mark} />
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 30, marginTop: 10, marginBottom: 4, paddingHorizontal: 12 },
  mark: { width: 3, height: 14, borderRadius: 2, backgroundColor: primary },
  title: { flex: 1, fontSize: 16, color: darkText },
});
