import { memo } from 'react';
import { Text } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { MeasureCell, ROW_HEIGHT } from './MeasureCell';
import type { MeasureItem } from './measureItem';

/** A row for each item: name, value, unit. */
export const DeviceMeasureList = memo(function DeviceMeasureList({ data }: { data: readonly MeasureItem[] }) {
  const styles = useThemedStyles(listStyles, []);
  return data.map(item => (
    <MeasureCell
      key={item.key}
      item={item}
      style={styles.row}
      before={
        <Text numberOfLines={1} style={styles.name}>
          {item.name}
        </Text>
      }
      after={item.unit ? <Text style={styles.unit}>{item.unit}</Text> : null}
    />
  ));
});

const listStyles = styleFactory(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6, height: ROW_HEIGHT, paddingHorizontal: theme.h_spacing_lg },
  name: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_base },
  unit: { fontSize: theme.font_size_caption_sm, color: theme.color_text_secondary },
}));
