/*
 * Frames any content in a rounded card under a bold title and a divider.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { Divider } from '~/core/kit/Divider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

export function TitledCard({ title, children }: { title: string; children: ReactNode }) {
  const styles = useThemedStyles(cardStyles, []);
  return (
    <View style={styles.card}>
      <Text style={styles.title}>{title}</Text>
      <Divider />
      {children}
    </View>
  );
}

/**
 * Clipping the overflow keeps children with a background of their own inside the rounded corners.
 * The margin is on top and at the sides, so stacked cards are spaced apart without doubling the
 * gap.
 */
const cardStyles = styleFactory(theme => ({
  card: {
    marginTop: theme.v_spacing_sm,
    marginHorizontal: theme.h_spacing_sm,
    borderRadius: theme.radius_lg,
    overflow: 'hidden',
    backgroundColor: theme.fill_base,
  },
  title: { padding: theme.h_spacing_md, fontSize: theme.font_size_heading, fontWeight: 'bold', color: theme.color_text_base },
}));
