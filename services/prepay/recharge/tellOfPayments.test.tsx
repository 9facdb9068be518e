import '~/core/testing/listSizes';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { screen } from 'expo-router/testing-library';

import { alipay, type AlipayResult } from '~/core/device/alipay';
import { clearLoginToken } from '~/core/login/loginToken';
import { stackLayout } from '~/core/navigation/layouts';
import { queryClient } from '~/core/query/queryClient';
import { querySessionData } from '~/core/session/sessionQuery';
import { answerWith } from '~/core/testing/answerWith';
import { draw, settle } from '~/core/testing/draw';
import { answer, asked } from '~/core/testing/questions';
import { press, sentTo, type } from '~/core/testing/recordScreens';
import { noop } from '~/core/tools/basics';

import { AccountList } from '../AccountList';
import { Charge } from './Charge';
import { ChargeResult } from './ChargeResult';
import { paymentNotes } from './paymentNotes';
import { tellOfPayments } from './tellOfPayments';

/** From a sign-in, or the start of the app, to its end. Gives what its user has been told. */
async function visit(userNo = 'demo') {
  queryClient.setQueryData(querySessionData.queryKey, session => ({ ...session!, userNo }));
  await draw({ index: () => null });
  const notes = await paymentNotes.read();
  await settle(() => void tellOfPayments(notes).catch(noop), 5000);
  screen.unmount();
  return asked();
}

/** Gives the way back from the payment's app, which stays open. */
async function openCashier() {
  let comeBack!: (resultStatus: string) => void;
  const back = new Promise<AlipayResult>(resolve => (comeBack = resultStatus => resolve({ resultStatus })));
  jest.spyOn(alipay, 'pay').mockReturnValue(back);
  await draw({ _layout: stackLayout({}), index: AccountList, Charge, ChargeResult });
  await press('余额(元)');
  await type('充值金额', '10.50');
  await press('立即充值');
  return comeBack;
}

/** What a screen tidies up as it closes stays when the app is ended. */
async function endApp() {
  const held = await AsyncStorage.multiGet(await AsyncStorage.getAllKeys());
  screen.unmount();
  await settle();
  await AsyncStorage.multiSet(held as [string, string][]);
}

async function endLoginAndPay(comeBack: (code: string) => void) {
  await settle(clearLoginToken);
  await settle(() => comeBack('9000'));
  screen.unmount();
}

const paid = expect.stringMatching(/^\S+费 10\.5元$/);
const unknown = expect.stringMatching(/^\S+费 10\.5元\n支付结果未知, 请查询充值明细$/);

test.each([
  ['login', endLoginAndPay, '1', paid],
  ['login', endLoginAndPay, '0', unknown],
  ['app', endApp, '1', paid],
  ['app', endApp, '0', unknown],
])('whoever has paid as the %s ended is told once, and nobody else: %#', async (_, end, status, told) => {
  await end(await openCashier());
  answerWith('queryOrderInfo', () => ({ status: 0, result: { status } }));

  expect([await visit('next'), sentTo('queryOrderInfo')]).toEqual([[], []]);
  expect(await visit()).toEqual([told]);
  await answer('知道了');
  expect(await visit()).toEqual([]);
});

test.each([
  ['reads the result', '9000', noop],
  ['has paid nothing', '6001', noop],
  ['has paid nothing, and is signed out meanwhile,', '6001', clearLoginToken],
])('whoever %s is told no more', async (_, code, meanwhile) => {
  const comeBack = await openCashier();
  await settle(meanwhile);
  await settle(() => comeBack(code));
  screen.unmount();
  expect(await visit()).toEqual([]);
});
