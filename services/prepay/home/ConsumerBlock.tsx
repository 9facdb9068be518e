import { ActivityIndicator, Image, Text, View } from 'react-native';

import { accent, darkText, lightText } from '~/core/kit/colors';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { usePickList } from '~/core/pick/usePickList';

import header from '../img/user_header.png';
import type { UserPrepayInfo } from '../records';

interface ConsumerBlockProps {
  consumers: UserPrepayInfo[];
  consumer?: UserPrepayInfo;
  isWaiting: boolean;
  select: (id: UserPrepayInfo['id']) => void;
}

export function ConsumerBlock({ consumers, consumer, isWaiting, select }: ConsumerBlockProps) {
  const pick = usePickList();
  const choose = () =>
    pick({
      data: consumers,
      selected: consumer && [consumer],
      titleExtractor: ({ name }) => name ?? '',
      onFinish: ([picked]) => picked && select(picked.id),
    });
  const lines = {
    'ios-pin': consumer?.address || '--',
    'ios-call': consumer?.phone || '--',
    'logo-yen': consumer?.accounts.map(({ name, amount }) => `${name}:${amount}元`).join('  ') ?? '--',
  };
  return (
    <Row style={styles.block}>
      <Image source={header} style={styles.picture} />
      <View style={styles.lines}>
        <TouchableView role="button" disabled={!consumers.length} onPress={choose} style={styles.picker}>
          <Text style={styles.name}>{consumer?.name ?? '--'}</Text>
          {isWaiting ? (
            <ActivityIndicator size="small" color={accent} />
          ) : (
            <LegacyIonicons name="ios-arrow-down" size={18} color={lightText} />
          )}
        </TouchableView>
        {Object.entries(lines).map(([icon, text]) => (
          <Row key={icon}>
            <LegacyIonicons name={icon} size={14} color={accent} style={styles.icon} />
            <Text style={styles.text}>{text}</Text>
          </Row>
        ))}
      </View>
    </Row>
  );
}

const styles = StyleSheet.create({
  block: { gap: 12, padding: 12, backgroundColor: 'white' },
  picture: { width: 52, height: 52 },
  lines: { flex: 1, gap: 6 },
  picker: { flexDirection: 'row', alignItems: 'center', minHeight: 32 },
  name: { flex: 1, fontSize: 16, fontWeight: 'bold', color: darkText },
  icon: { width: 20 },
  text: { flex: 1, fontSize: 12, color: darkText },
});
