import { Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import type { CardRow } from './standingBook';

export const MAINTAINED = '1';

interface Props {
  row: CardRow;
  deviceName: string;
  isRepair: boolean;
  onUpload: () => void;
  onView: () => void;
}

export function RecordRow({ row: { date, state }, deviceName, isRepair, onUpload, onView }: Props) {
  const styles = useThemedStyles(rowStyles, []);
  const isDone = state === MAINTAINED;
  return (
    <View style={styles.card}>
      <View style={styles.lines}>
        <Text style={styles.name}>{deviceName}</Text>
        {!isRepair && (
          <Text style={styles.line}>
            维保情况：<Text style={isDone ? styles.done : styles.open}>{isDone ? '已维保' : '未维保'}</Text>
          </Text>
        )}
        <Text style={styles.line}>
          {isRepair ? '检修时间：' : '维保时间：'}
          {date}
        </Text>
      </View>
      <View style={styles.buttons}>
        <Button size="small" title="上传" hitSlop={4} onPress={onUpload} />
        <Button size="small" title="查看" hitSlop={4} onPress={onView} />
      </View>
    </View>
  );
}

const rowStyles = styleFactory(theme => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: theme.h_spacing_md,
    marginBottom: 10,
    padding: theme.h_spacing_md,
    borderRadius: theme.radius_md,
    backgroundColor: theme.fill_base,
  },
  lines: { flex: 1, gap: 6 },
  name: { fontSize: theme.font_size_base, fontWeight: 'bold', color: theme.color_text_base },
  line: { fontSize: theme.font_size_caption_sm, color: theme.color_text_base },
  done: { color: theme.brand_success },
  open: { color: theme.brand_error },
  buttons: { width: 60, gap: 8 },
}));
