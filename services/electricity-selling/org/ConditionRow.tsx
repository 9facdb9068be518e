import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

/** A line of a filter: its title, and what picks its value. */
export function ConditionRow({ title, children }: { title: string; children: ReactNode }) {
  const styles = useThemedStyles(rowStyles, []);
  return (
    <View style={styles.row}>
      <Text style={styles.title}>{title}</Text>
      <View style={styles.control}>{children}</View>
    </View>
  );
}

const rowStyles = styleFactory(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: theme.h_spacing_lg, paddingVertical: theme.v_spacing_xs },
  title: { width: 60, fontSize: theme.font_size_base, color: theme.color_text_caption },
  control: { flex: 1 },
}));
