import { Text, useWindowDimensions, View } from 'react-native';

import { ProgressRing } from '~/core/chart/ProgressRing';
import { darkText } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { getServiceModule } from '~/services/registry/registry';
import { useCallModule } from '~/services/registry/useCallModule';

const GREY = '#CBCBCB';

interface Props {
  title: string;
  color: string;
  unhandled?: string | number;
  handled?: string | number;
  /** The key of the statistics that a tap opens. */
  service: string;
}

const countOf = (sent?: string | number) => Number.parseInt(String(sent), 10) || 0;

/** One kind of work order; the ring is filled by the share that is still open. */
export function TaskItem({ title, color, unhandled, handled, service }: Props) {
  const callModule = useCallModule();
  const size = ((useWindowDimensions().width - 10) / 3) * (40 / 59);
  const [open, done] = [countOf(unhandled), countOf(handled)];
  const line = (label: string, count: number, square: string, ink: string) => (
    <View style={styles.line}>
      <View style={[styles.square, { backgroundColor: square }]} />
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.count, { color: ink }]}>{count}</Text>
    </View>
  );
  return (
    <TouchableView
      role="button"
      aria-label={`${title} 未处理 ${open} 已处理 ${done}`}
      onPress={() => callModule(getServiceModule(service))}
      style={styles.item}
    >
      <ProgressRing fill={open / (open + done)} size={size} thickness={10} direction="counter-clockwise" color={color} unfilledColor={GREY}>
        <Text style={styles.title}>{title}</Text>
      </ProgressRing>
      <View style={styles.lines}>
        {line('未处理', open, color, color)}
        {line('已处理', done, GREY, darkText)}
      </View>
    </TouchableView>
  );
}

const styles = StyleSheet.create({
  item: { flex: 1, alignItems: 'center', gap: 8, paddingVertical: 12 },
  title: { fontSize: 15, color: darkText },
  lines: { gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  square: { width: 8, height: 8 },
  label: { fontSize: 12, color: darkText },
  count: { fontSize: 14, fontWeight: 'bold' },
});
