import { Image, Text, View } from 'react-native';

import { darkText, lightText, warn } from '~/core/kit/colors';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { withHandedParams } from '~/core/navigation/withHandedParams';

import { PAY_CHANNELS, type ChargeResultRecord } from './payChannels';

const SIZE = 64;

const signs = new Map<string, { name: string; color: string }>([
  ['fail', { name: 'ios-close-circle', color: warn }],
  ['warn', { name: 'ios-information-circle', color: '#FEC52D' }],
  ['wait', { name: 'ios-time', color: '#39D6AB' }],
]);

type ResultParams = ChargeResultRecord & { payType: string };

export const ChargeResult = withHandedParams(function ChargeResult({ payType, result, title, desc }: ResultParams) {
  const { icon } = PAY_CHANNELS.find(({ type }) => type === payType) ?? PAY_CHANNELS[1];
  const sign = signs.get(result);
  return (
    <View style={styles.card}>
      {result === 'success' && <Image source={icon} style={styles.logo} />}
      {sign && <LegacyIonicons {...sign} size={SIZE} />}
      <Text style={styles.title}>{title}</Text>
      <Text style={styles.desc}>{desc || ' '}</Text>
    </View>
  );
});

const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    gap: 12,
    margin: 14,
    paddingVertical: 40,
    paddingHorizontal: 16,
    borderRadius: 8,
    backgroundColor: 'white',
  },
  logo: { width: SIZE, height: SIZE },
  title: { fontSize: 18, fontWeight: 'bold', color: darkText },
  desc: { fontSize: 13, color: lightText, textAlign: 'center' },
});
