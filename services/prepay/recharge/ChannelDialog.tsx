import { Image, Text, View } from 'react-native';

import { Modal } from '~/core/device/Modal';
import { accent, coverBackground, darkText, lightText, separator } from '~/core/kit/colors';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

import { PAY_CHANNELS, type PayChannel } from './payChannels';

interface ChannelDialogProps {
  visible: boolean;
  chosen: PayChannel;
  onChoose: (channel: PayChannel) => void;
  onClose: () => void;
}

export const ChannelDialog = ({ visible, chosen, onChoose, onClose }: ChannelDialogProps) => (
  <Modal transparent animationType="fade" visible={visible} onRequestClose={onClose}>
    <View style={styles.mask}>
      <View style={styles.dialog}>
        <Text style={styles.title}>选择充值方式</Text>
        {PAY_CHANNELS.map(channel => (
          <TouchableView
            key={channel.type}
            role="radio"
            aria-checked={channel === chosen}
            style={styles.channel}
            onPress={() => {
              onChoose(channel);
              onClose();
            }}
          >
            <Image source={channel.icon} style={styles.icon} />
            <Text style={styles.name}>{channel.name}</Text>
            {channel === chosen && <LegacyIonicons name="md-checkmark" size={20} color={accent} />}
          </TouchableView>
        ))}
        <TouchableView role="button" aria-label="关闭" style={styles.close} onPress={onClose}>
          <LegacyIonicons name="ios-close" size={30} color={lightText} />
        </TouchableView>
      </View>
    </View>
  </Modal>
);

const styles = StyleSheet.create({
  mask: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: coverBackground },
  dialog: { width: 300, overflow: 'hidden', borderRadius: 8, backgroundColor: 'white' },
  title: { fontSize: 16, lineHeight: 48, fontWeight: 'bold', color: darkText, textAlign: 'center' },
  close: { position: 'absolute', top: 0, end: 0, width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  channel: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: separator,
  },
  icon: { width: 28, height: 28 },
  name: { flex: 1, fontSize: 16, color: darkText },
});
