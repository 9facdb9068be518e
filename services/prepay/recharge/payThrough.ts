import { call } from 'typed-redux-saga';

import { call as request } from '~/core/api/call';

import { getOrderInfo, isOrderPayed, type Recharge } from '../endpoints';
import type { ChargeResultRecord, PayChannel } from './payChannels';

/** Orders a recharge and has it paid. It fails only while no money can have moved. */
export function* payThrough({ paytype, pay }: PayChannel, recharge: Recharge): Generator<unknown, ChargeResultRecord> {
  const { orderId, ...payment } = yield* call(() => request(getOrderInfo, { ...recharge, paytype }));
  const unpaid = yield* call(pay, payment);
  if (unpaid) return unpaid;
  const isPaid = yield* call(() => request(isOrderPayed, { orderId }).catch(() => false));
  return isPaid
    ? { result: 'success', title: '充值成功', desc: `${recharge.amount}元` }
    : { result: 'wait', title: '正在处理中', desc: '支付结果未知, 请查询充值明细' };
}
