import { Image, Pressable, Text, View } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';

interface Props<Value> {
  items: readonly { label: string; value: Value }[];
  selectedValue: Value;
  onValueChange: (value: Value) => void;
}

/** A chip for each period. */
export function DateLimitSegment<Value>({ items, selectedValue, onValueChange }: Props<Value>) {
  return (
    <View style={styles.bar}>
      <Image source={require('../img/ic_date.png')} style={styles.picture} />
      <View role="tablist" style={styles.chips}>
        {items.map(({ label, value }) => (
          <Pressable
            key={label}
            role="tab"
            aria-selected={value === selectedValue}
            onPress={() => value !== selectedValue && onValueChange(value)}
            style={({ pressed }) => [styles.chip, (pressed || value === selectedValue) && styles.selected]}
          >
            <Text style={styles.label}>{label}</Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 6, paddingHorizontal: 12, paddingVertical: 16 },
  picture: { marginTop: 5 },
  chips: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    height: 34,
    paddingHorizontal: 6,
    borderRadius: 17,
    backgroundColor: '#D1D1D1',
  },
  selected: { backgroundColor: '#6D6D6D' },
  label: { fontSize: 16, color: 'white' },
});
