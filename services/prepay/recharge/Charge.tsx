import type { TASK_CANCEL } from '@redux-saga/symbols';
import { useRef, useState } from 'react';
import { Keyboard, Text, TextInput, View } from 'react-native';

import type { Id } from '~/core/api/replyParts';
import { Button } from '~/core/kit/Button';
import { darkText } from '~/core/kit/colors';
import { Loading, PureHud } from '~/core/kit/Hud';
import { ListItem } from '~/core/kit/ListItem';
import { Row } from '~/core/kit/Row';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { handOver, StackActions, useNavigation } from '~/core/navigation/navigation';
import { useClose } from '~/core/navigation/useClose';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useSagaTask } from '~/core/store/tasks';

import { ChannelDialog } from './ChannelDialog';
import { PAY_CHANNELS, type ChargeResultRecord } from './payChannels';
import { payThrough } from './payThrough';

const AMOUNT = /^(0|[1-9]\d*)?(\.\d{0,2})?$/;

const failed: ChargeResultRecord = { result: 'fail', title: '充值失败' };

export const Charge = withHandedParams(function Charge({ accountId, accountName }: { accountId: Id; accountName: string }) {
  const { dispatch } = useNavigation();
  const [channel, setChannel] = useState(PAY_CHANNELS[0]);
  const [isChoosing, setIsChoosing] = useState(false);
  const [text, setText] = useState('');
  const amount = Number(text);
  const canPay = accountId !== '' && Number.isFinite(amount) && amount > 0;

  const result = useRef<ChargeResultRecord>(undefined);
  const close = useClose(() =>
    dispatch(StackActions.replace({ routeName: 'ChargeResult', params: handOver({ payType: channel.type, ...result.current }) })),
  );
  const task = useSagaTask();
  const [onCharge, isPaying] = useOneAtATime(async () => {
    if (!canPay) return;
    Keyboard.dismiss();
    // The task's runner shows why it has failed.
    const outcome = await task
      .run(payThrough, channel, { amount, accountId, accountName })
      .toPromise<ChargeResultRecord | typeof TASK_CANCEL>()
      .catch(() => failed);
    if (typeof outcome !== 'object') return;
    result.current = outcome;
    close();
  });

  return (
    <View style={styles.page}>
      <SafeInputScrollView contentContainerStyle={styles.content}>
        <View style={styles.card}>
          <ListItem title="充值到账户" extra={accountName} divider="bottom" />
          <ListItem title="充值方式" extra={channel.name} arrow divider="bottom" onPress={() => setIsChoosing(true)} />
          <ListItem title="充值金额" />
          <Row style={styles.amount}>
            <Text style={styles.figure}>¥</Text>
            <TextInput
              aria-label="充值金额"
              keyboardType="numeric"
              editable={!isPaying}
              value={text}
              onChangeText={typed => AMOUNT.test(typed) && setText(typed.replace(/^\./, '0.'))}
              style={[styles.figure, styles.input]}
            />
          </Row>
        </View>
        <Button title="立即充值" disabled={!canPay || isPaying} onPress={() => void onCharge()} />
      </SafeInputScrollView>
      <ChannelDialog visible={isChoosing} chosen={channel} onChoose={setChannel} onClose={() => setIsChoosing(false)} />
      <PureHud visible={isPaying}>
        <Loading />
      </PureHud>
    </View>
  );
});

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { gap: 24, padding: 14 },
  card: { overflow: 'hidden', borderRadius: 8, backgroundColor: 'white' },
  amount: { gap: 8, paddingHorizontal: 16, paddingBottom: 16 },
  figure: { fontSize: 32, fontWeight: 'bold', color: darkText },
  input: { flex: 1, minWidth: 0, padding: 0, outlineWidth: 0, outlineStyle: 'solid' },
});
