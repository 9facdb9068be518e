import { Children, Fragment, type ReactNode } from 'react';
import { Text, View } from 'react-native';

import { darkText } from '~/core/kit/colors';
import { GradientDivider } from '~/core/kit/GradientDivider';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

export function Block({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <View style={styles.block}>
      {title ? <Text style={styles.title}>{title}</Text> : null}
      {children}
    </View>
  );
}

/** Its children side by side, with fading lines between them. */
export function ItemRow({ children }: { children: ReactNode }) {
  return (
    <View style={styles.row}>
      {Children.toArray(children).map((child, at) => (
        <Fragment key={at}>
          {at > 0 && <GradientDivider vertical style={styles.divider} />}
          {child}
        </Fragment>
      ))}
    </View>
  );
}

interface ItemProps {
  value?: string | number;
  label: string;
  unit?: string;
  color?: string;
  onPress?: () => void;
}

export function Item({ value, label, unit, color = darkText, onPress }: ItemProps) {
  const Box = onPress ? TouchableView : View;
  return (
    <Box {...(onPress && { role: 'button', onPress })} style={styles.item}>
      <Text maxFontSizeMultiplier={1.1} style={[styles.value, { color }]}>
        {value}
      </Text>
      <Text style={styles.label}>{label}</Text>
      {unit ? <Text style={styles.unit}>{unit}</Text> : null}
    </Box>
  );
}

const styles = StyleSheet.create({
  block: { marginTop: 8, marginHorizontal: 5, overflow: 'hidden', borderRadius: 8, backgroundColor: 'white' },
  title: { paddingTop: 12, paddingHorizontal: 12, fontSize: 15, fontWeight: 'bold', color: darkText },
  row: { flexDirection: 'row' },
  divider: { height: 'auto', marginVertical: 8 },
  item: { flex: 1, alignItems: 'center', gap: 2, paddingVertical: 12 },
  value: { minHeight: 24, fontSize: 17, lineHeight: 24, fontWeight: 'bold' },
  label: { fontSize: 13, color: darkText },
  unit: { fontSize: 11, color: '#888888' },
});
