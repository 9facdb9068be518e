import { Image, Text, View } from 'react-native';

import { accent, darkText } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

import arrow from './img/ic_picker.png';

/** The organisation that a list is about, in a band that goes on from the header. */
export const OrgBand = ({ name, onPress }: { name?: string; onPress: () => void }) => (
  <TouchableView role="button" feedback="opacity" style={styles.band} onPress={onPress}>
    <View style={styles.box}>
      <Text numberOfLines={1} style={styles.name}>
        {name ?? '请选择单位'}
      </Text>
      <Image source={arrow} style={styles.arrow} />
    </View>
  </TouchableView>
);

const styles = StyleSheet.create({
  band: { paddingHorizontal: 12, paddingVertical: 8, backgroundColor: accent },
  box: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 34, paddingHorizontal: 12, borderRadius: 4, backgroundColor: 'white' },
  name: { flex: 1, fontSize: 14, color: darkText },
  arrow: { width: 12, height: 8 },
});
