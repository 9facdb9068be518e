import type { ReactNode } from 'react';
import { Text, View, type StyleProp, type ViewStyle } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

interface SectionTitleProps {
  /** The accent bar before the title. */
  tag?: boolean;
  /** A further text on the same line. */
  extra?: string;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Heads a block of a screen. */
export function SectionTitle({ tag = true, extra, style, children }: SectionTitleProps) {
  const styles = useThemedStyles(titleStyles, []);
  return (
    <View style={[styles.row, style]}>
      {tag && <View style={styles.bar} />}
      <Text numberOfLines={1} ellipsizeMode="clip" style={styles.title}>
        {children}
        {extra ? <Text style={styles.extra}>{extra}</Text> : null}
      </Text>
    </View>
  );
}

const titleStyles = styleFactory(theme => ({
  row: { flexDirection: 'row', marginVertical: theme.v_spacing_md, paddingHorizontal: theme.h_spacing_md },
  bar: { width: 5, marginEnd: theme.h_spacing_sm, borderRadius: 2.5, backgroundColor: theme.brand_primary },
  title: { flexShrink: 1, fontSize: theme.font_size_caption, fontWeight: 'bold', color: theme.color_text_caption },
  extra: { fontWeight: 'normal', color: theme.color_text_secondary },
}));
