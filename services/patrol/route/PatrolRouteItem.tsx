/*
 * Draws one point of a route: a dot and a line on the left, a card with its number, code, name and
 * state on the right. The parent passes the position, the name and the mark, while code and state
 * are read from the form around by that position. The item must therefore stand inside the form
 * that holds xslxlist.
 */
import { memo } from 'react';
import { Text, View } from 'react-native';

import { useFieldValue, useFormValue } from '~/core/form/useFormValue';
import { Flag } from '~/core/kit/Flag';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

import { ABNORMAL, isPatrolRouteHasError, NORMAL } from '../records';

interface PatrolRouteItemProps {
  /**
   * Counts from 0, as in xslxlist; the card shows index + 1.
   */
  index: number;
  name: string;
  isMarked: boolean;
  /**
   * Gets the index, so one function can serve all items. It should keep its identity between
   * renders, or memo can't skip any.
   */
  onPress: (index: number) => void;
}

/** A point of the route in the form around, beside the line that joins them. */
export const PatrolRouteItem = memo(function PatrolRouteItem({ index, name, isMarked, onPress }: PatrolRouteItemProps) {
  const theme = useTheme();
  const styles = useThemedStyles(itemStyles, []);
  const code = useFieldValue<string | undefined>(`xslxlist.${index}.idbm`);
  // Reduces the point to a boolean. A position without a point falls back to an empty object,
  // which has no error and so shows 正常.
  const hasError = useFormValue(({ xslxlist }) => isPatrolRouteHasError(xslxlist?.[index] ?? {}));
  return (
    <TouchableView role="button" feedback="opacity" onPress={() => onPress(index)} style={styles.row}>
      <View style={styles.track}>
        <View style={[styles.dot, isMarked && styles.marked]} />
        <View style={[styles.line, isMarked && styles.marked]} />
      </View>
      <View style={styles.card}>
        <Text style={styles.text}>序号：{index + 1}</Text>
        <Text style={styles.text}>设备编号：{code}</Text>
        <Text style={styles.text}>设备名称：{name}</Text>
        <Flag color={hasError ? theme.brand_error : theme.chart_color_base_array[1]} style={styles.flag}>
          {hasError ? ABNORMAL : NORMAL}
        </Flag>
      </View>
    </TouchableView>
  );
});

/**
 * Overridden by marked, which must stay behind dot and line in the style arrays because the later
 * style wins.
 */
const UNMARKED = '#C4C7CE';

/**
 * The track is as tall as the row, including the card's bottom margin. The line fills what the dot
 * leaves of it and so reaches the next point without a gap.
 */
const itemStyles = styleFactory(theme => ({
  row: { flexDirection: 'row', paddingEnd: theme.h_spacing_lg },
  track: { alignItems: 'center', width: 40 },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: UNMARKED },
  line: { flex: 1, width: 2, backgroundColor: UNMARKED },
  marked: { backgroundColor: theme.brand_primary },
  card: {
    flex: 1,
    gap: theme.v_spacing_sm,
    marginBottom: theme.v_spacing_md,
    padding: theme.h_spacing_md,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
  },
  text: { fontSize: theme.font_size_base, color: theme.color_text_base },
  flag: { position: 'absolute', top: theme.v_spacing_sm, right: 0 },
}));
