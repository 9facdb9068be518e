/*
 * Lays out a titled section in theme colours: a heading line, a divider and then whatever the
 * caller puts in.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { Divider } from '~/core/kit/Divider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

interface CardProps {
  title: string;
  /** Stands at the end of the title's line. */
  extra?: ReactNode;
  /**
   * Gets no padding from the card, so the content must bring its own and can reach the edges.
   */
  children: ReactNode;
}

export function Card({ title, extra, children }: CardProps) {
  const styles = useThemedStyles(cardStyles, []);
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <Text style={styles.title}>{title}</Text>
        {extra}
      </View>
      <Divider />
      {children}
    </View>
  );
}

/**
 * The hidden overflow clips the content to the rounded corners, and the title's flex pushes extra
 * to the end of the line.
 */
const cardStyles = styleFactory(theme => ({
  card: {
    marginTop: theme.v_spacing_sm,
    marginHorizontal: theme.h_spacing_sm,
    borderRadius: theme.radius_lg,
    overflow: 'hidden',
    backgroundColor: theme.fill_base,
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_sm, padding: theme.h_spacing_md },
  title: { flex: 1, fontSize: theme.font_size_heading, fontWeight: 'bold', color: theme.color_text_base },
}));
