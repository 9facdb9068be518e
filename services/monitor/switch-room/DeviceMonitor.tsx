import { memo } from 'react';
import { Image, Text, View, type ImageSourcePropType } from 'react-native';

import { setMonitorDevice } from '~/core/equipment/monitorDevice';
import { GradientDivider } from '~/core/kit/GradientDivider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { formatMeasureValue, type MeasureValue } from '~/core/measure/measureItem';
import { MonitorMeasureItemMap } from '~/core/measure/monitorMeasures';
import { useNavigation } from '~/core/navigation/navigation';
import { useAppDispatch } from '~/core/store/hooks';

import type { RoomDevice } from '../endpoints';

/** Two to a row. */
export const cardTags = ['Ua', 'Ia', 'Ub', 'Ib', 'Uc', 'Ic', 'Pt', 'PFt', 'St', 'SupWh', 'STATE'].map(name => `GEN_${name}`);

const labelOf = (tag: string) => (tag === 'GEN_SupWh' ? 'E' : tag.replace('GEN_', ''));

export type CardValues = Record<string, MeasureValue>;

interface DeviceMonitorProps {
  item: RoomDevice;
  headSource: ImageSourcePropType;
  values?: CardValues;
}

/** A device's card; a tap makes it the monitored one and shows all its values. */
export const DeviceMonitor = memo(function DeviceMonitor({ item, headSource, values }: DeviceMonitorProps) {
  const styles = useThemedStyles(cardStyles, []);
  const dispatch = useAppDispatch();
  const { navigate } = useNavigation();
  const open = () => {
    dispatch(setMonitorDevice(item));
    navigate('Monitor');
  };
  return (
    <TouchableView role="button" onPress={open} style={styles.card}>
      <View style={styles.header}>
        <Image source={headSource} style={styles.picture} />
        <Text numberOfLines={2} style={styles.name}>
          {item.name}
        </Text>
      </View>
      <GradientDivider />
      <View style={styles.grid}>
        {cardTags.map(tag => (
          <View key={tag} style={styles.cell}>
            <Text style={styles.label}>{labelOf(tag)}</Text>
            <Text numberOfLines={1} adjustsFontSizeToFit style={styles.value}>
              {formatMeasureValue(values?.[tag])}
            </Text>
            <Text style={styles.unit}>{MonitorMeasureItemMap[tag]?.unit}</Text>
          </View>
        ))}
        <GradientDivider vertical style={styles.between} />
      </View>
    </TouchableView>
  );
});

const cardStyles = styleFactory(theme => ({
  card: {
    marginHorizontal: theme.h_spacing_md,
    marginTop: theme.v_spacing_md,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_md, height: 70, paddingHorizontal: theme.h_spacing_lg },
  picture: { width: 40, height: 40 },
  name: { flex: 1, fontSize: theme.font_size_heading, fontWeight: 'bold', color: theme.color_text_base },
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginVertical: theme.v_spacing_sm },
  between: { position: 'absolute', left: '50%' },
  cell: { flexDirection: 'row', alignItems: 'center', gap: 4, width: '50%', height: 28, paddingHorizontal: theme.h_spacing_md },
  label: { fontSize: theme.font_size_base, color: theme.color_text_base },
  value: { flex: 1, fontSize: theme.font_size_base, fontWeight: 'bold', textAlign: 'right', color: theme.brand_primary },
  unit: { minWidth: 28, fontSize: theme.font_size_caption_sm, color: theme.color_text_secondary },
}));
