import { Text, TextInput, View } from 'react-native';

import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { ListPicker } from '~/core/pick/ListPicker';

import { layout } from '../layout';
import { buildingList, COMPLEX_ID, specialBuildingsOf } from './buildings';
import { entryOf, type Entry } from './evaluation';

const simpleBuildings = buildingList.filter(({ id }) => id !== COMPLEX_ID);

const AMOUNTS = [
  { field: 'area', label: '建筑面积', unit: '㎡' },
  { field: 'consumption', label: '年用电量', unit: 'kWh' },
] as const;

interface Props {
  value: Entry;
  onValueChange: (entry: Entry) => void;
  /** A complex is not offered. */
  disableComprehensive?: boolean;
}

/** The type of a building and its two amounts, which another type empties. */
export function EnergyEvaluateItem({ value, onValueChange, disableComprehensive }: Props) {
  const styles = useThemedStyles(itemStyles, []);
  const { color_text_placeholder } = useTheme();
  const { building, specialBuilding } = value;
  const isComplex = building.id === COMPLEX_ID;
  return (
    <View style={styles.item}>
      <View style={layout.row}>
        <ListPicker
          items={disableComprehensive ? simpleBuildings : buildingList}
          value={building}
          onValueChange={picked => picked !== building && onValueChange(entryOf(picked))}
          placeHolder="建筑类型"
          style={layout.fill}
        />
        <ListPicker
          items={specialBuildingsOf(building)}
          value={specialBuilding}
          onValueChange={picked => picked !== specialBuilding && onValueChange(entryOf(building, picked))}
          placeHolder="建筑细分"
          disabled={isComplex}
          style={layout.fill}
        />
      </View>
      {!isComplex && (
        <View style={layout.row}>
          {AMOUNTS.map(({ field, label, unit }) => (
            <View key={field} style={styles.box}>
              <TextInput
                aria-label={label}
                placeholder={label}
                placeholderTextColor={color_text_placeholder}
                keyboardType="phone-pad"
                value={value[field]}
                onChangeText={text => onValueChange({ ...value, [field]: text })}
                style={[styles.text, styles.input]}
              />
              <Text style={styles.text}>{unit}</Text>
            </View>
          ))}
        </View>
      )}
    </View>
  );
}

const itemStyles = styleFactory(theme => ({
  item: { gap: 8 },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    height: 36,
    paddingHorizontal: theme.h_spacing_sm,
    borderWidth: theme.border_width_sm,
    borderColor: theme.border_color_base,
    borderRadius: theme.radius_md,
  },
  text: { fontSize: theme.font_size_base, color: theme.color_text_base },
  input: { flex: 1, alignSelf: 'stretch', minWidth: 0, padding: 0, outlineWidth: 0, outlineStyle: 'solid' },
}));
