import { call } from 'typed-redux-saga';

import { call as request } from '~/core/api/call';
import { currentLogin } from '~/core/login/loginToken';
import { readKnownSession } from '~/core/session/sessionQuery';

import { getOrderInfo, isOrderPayed, type Recharge } from '../endpoints';
import type { ChargeResultRecord, PayChannel } from './payChannels';
import { paymentNotes, type PaymentNote } from './paymentNotes';

/** What became of an order that may have been paid. */
export async function findResult({ orderId, amount }: Pick<PaymentNote, 'orderId' | 'amount'>): Promise<ChargeResultRecord> {
  const isPaid = await request(isOrderPayed, { orderId }).catch(() => false);
  return isPaid
    ? { result: 'success', title: '充值成功', desc: `${amount}元` }
    : { result: 'wait', title: '正在处理中', desc: '支付结果未知, 请查询充值明细' };
}

/** Orders a recharge and has it paid. It fails only while no money can have moved. */
export function* payThrough({ paytype, pay }: PayChannel, recharge: Recharge): Generator<unknown, ChargeResultRecord> {
  const { orderId, ...payment } = yield* call(() => request(getOrderInfo, { ...recharge, paytype }));
  const login = currentLogin();
  const { accountName, amount } = recharge;
  const note: PaymentNote = { openedAt: Date.now(), userNo: readKnownSession()?.userNo, orderId, accountName, amount };
  const drop = () => paymentNotes.drop(note);
  try {
    yield* call(paymentNotes.write, note);
    const paying = pay(payment);
    // The answer may come after the end of this login. Where nothing was paid, there is nothing to tell.
    paying.then(unpaid => unpaid && drop(), drop);
    return (yield* call(() => paying)) ?? (yield* call(findResult, note));
  } finally {
    // Its user reads the result now, or has left. Only the end of his login, or of the app, keeps it from him.
    if (login === currentLogin()) void drop();
  }
}
