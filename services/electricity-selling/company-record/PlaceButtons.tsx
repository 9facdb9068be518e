import { Text, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { usePickList } from '~/core/pick/usePickList';

import { regionsOf, RegionType, type RegionTables } from '../state/regions';
import { firstPlaceIn, type SearchPlace } from './searchPlace';

interface PlaceButtonsProps {
  tables: RegionTables;
  place: SearchPlace;
  onChange: (place: SearchPlace) => void;
}

/** Three rows: the province, its cities, and the districts of the chosen one. */
export function PlaceButtons({ tables, place: { province, city, district }, onChange }: PlaceButtonsProps) {
  const styles = useThemedStyles(placeStyles, []);
  const pickList = usePickList();
  const pickProvince = () =>
    pickList({
      data: regionsOf(tables, RegionType.province),
      onFinish: ([picked]) => picked && picked !== province && onChange(firstPlaceIn(tables, picked)),
    });
  const cities = regionsOf(tables, RegionType.city, province);
  const districts = city ? regionsOf(tables, RegionType.district, city) : [];

  const rows = [
    [{ name: province.name, isCurrent: true, press: pickProvince }],
    cities.map(one => ({ name: one.name, isCurrent: one === city, press: () => one !== city && onChange({ province, city: one }) })),
    [undefined, ...districts].map(one => ({
      name: one?.name ?? '不限',
      isCurrent: one === district,
      press: () => onChange({ province, city, district: one }),
    })),
  ];
  return (
    <View style={styles.block}>
      {rows.map((buttons, level) => (
        <View key={level} style={[styles.row, level > 0 && styles.lined]}>
          {buttons.map(({ name, isCurrent, press }, at) => (
            <TouchableView key={at} role="button" aria-selected={isCurrent} feedback="opacity" style={styles.button} onPress={press}>
              <Text style={[styles.name, isCurrent && styles.current]}>{name}</Text>
            </TouchableView>
          ))}
        </View>
      ))}
    </View>
  );
}

const placeStyles = styleFactory(theme => ({
  block: { paddingHorizontal: theme.h_spacing_sm, backgroundColor: theme.brand_primary },
  row: { flexDirection: 'row', flexWrap: 'wrap' },
  lined: { borderTopWidth: theme.border_width_sm, borderColor: 'rgba(255, 255, 255, 0.3)' },
  button: { minHeight: 40, justifyContent: 'center', paddingHorizontal: theme.h_spacing_sm },
  name: { fontSize: theme.font_size_base, color: 'white' },
  current: { fontSize: theme.font_size_heading, fontWeight: 'bold' },
}));
