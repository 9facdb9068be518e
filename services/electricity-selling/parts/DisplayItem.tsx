import { Text, View, type ViewProps } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

interface DisplayItemProps extends ViewProps {
  title: string;
  /** The accent bar before the title. */
  titleTag?: boolean;
  /** Null and the empty text still take their line. */
  value?: string | number | null;
  /** Sets the value on grey. */
  valueFill?: boolean;
}

/** One value under its label; children stand below both. */
export function DisplayItem({ title, titleTag, value, valueFill, style, children, ...props }: DisplayItemProps) {
  const styles = useThemedStyles(itemStyles, []);
  return (
    <View {...props} style={[styles.item, style]}>
      <View style={styles.label}>
        {titleTag && <View style={styles.bar} />}
        <Text style={styles.title}>{title}</Text>
      </View>
      {value !== undefined && <Text style={[styles.value, valueFill && styles.filled]}>{value}</Text>}
      {children}
    </View>
  );
}

const BAR = 4;

const itemStyles = styleFactory(theme => ({
  item: { paddingHorizontal: theme.h_spacing_lg, paddingVertical: theme.v_spacing_md },
  label: { flexDirection: 'row', marginBottom: theme.v_spacing_md },
  bar: { width: BAR, marginEnd: theme.h_spacing_md - BAR, borderRadius: BAR / 2, backgroundColor: theme.brand_primary },
  title: { fontSize: theme.font_size_caption - 2, color: theme.color_text_caption },
  value: {
    minHeight: 30,
    lineHeight: 30,
    paddingHorizontal: theme.h_spacing_md,
    fontSize: theme.font_size_base,
    color: theme.color_text_base,
  },
  filled: { borderRadius: theme.radius_md, backgroundColor: theme.fill_grey },
}));
