import type { Dayjs } from 'dayjs';
import { Pressable, View } from 'react-native';

import { usePanel } from '~/core/device/back';
import { InputItem } from '~/core/form/InputItem';
import { MomentPicker } from '~/core/form/MomentPicker';
import { Picker } from '~/core/form/Picker';
import { coverBackground, darkText } from '~/core/kit/colors';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { usePickList } from '~/core/pick/usePickList';

import { Choices } from './Choices';
import type { Customer, MonthKind, Room } from './endpoints';

export interface Condition {
  date: Dayjs;
  monthKind: MonthKind;
  customer?: Customer;
  roomId?: Room['id'];
}

interface Props {
  isDaily: boolean;
  customers?: Customer[];
  condition: Condition;
  onChange: (changes: Partial<Condition>) => void;
  onClose: () => void;
}

/** Covers the screen; a tap beside its controls closes it. */
export function ConditionPanel({ isDaily, customers, condition: { date, customer, roomId }, onChange, onClose }: Props) {
  usePanel(true, onClose);
  const pickList = usePickList();
  const pickCustomer = () =>
    pickList({ data: customers, selected: customer && [customer], onFinish: ([picked]) => onChange({ customer: picked }) });
  return (
    <Pressable accessible={false} onPress={onClose} style={styles.mask}>
      <View style={styles.card}>
        <TouchableView role="button" aria-label="关闭" feedback="opacity" onPress={onClose} style={styles.close}>
          <LegacyIonicons name="ios-close" size={32} color={darkText} />
        </TouchableView>
        <InputItem label="月份：" divider={false}>
          <MomentPicker type={isDaily ? 'date' : 'month'} value={date} onValueChange={picked => onChange({ date: picked })} />
        </InputItem>
        <InputItem label="用电客户：" divider={false}>
          <Picker value={customer?.name} placeHolder="请选择用电客户" onPress={pickCustomer} />
        </InputItem>
        <InputItem label="配电房" divider={false}>
          <Choices choices={customer?.children ?? []} chosen={roomId} onChoose={id => onChange({ roomId: id })} />
        </InputItem>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  mask: { ...StyleSheet.absoluteFill, padding: 12, backgroundColor: coverBackground },
  card: { paddingBottom: 12, overflow: 'hidden', borderRadius: 8, backgroundColor: 'white' },
  close: { alignSelf: 'flex-end', width: 44, height: 40, alignItems: 'center', justifyContent: 'center' },
});
