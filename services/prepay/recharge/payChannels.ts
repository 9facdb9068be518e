import type { ImageSourcePropType } from 'react-native';
import { z } from 'zod';

import { plain } from '~/core/api/takes';
import { alipay } from '~/core/device/alipay';
import { weChatPay } from '~/core/device/weChatPay';
import alipayIcon from '~/services/prepay/img/alipay.png';
import weChatIcon from '~/services/prepay/img/wechat.png';

export interface ChargeResultRecord {
  result: 'success' | 'wait' | 'warn' | 'fail';
  title: string;
  desc?: string;
}

export interface PayChannel {
  type: string;
  name: string;
  icon: ImageSourcePropType;
  paytype: string;
  /** Takes what the order's reply holds beside its id. Gives nothing where money may have moved: only the server knows then. */
  pay: (payment: Record<string, unknown>) => Promise<ChargeResultRecord | undefined>;
}

const alipayTexts: Record<string, string> = {
  4000: '订单支付失败',
  5000: '重复请求',
  6001: '用户中途取消',
  6002: '网络连接出错',
};

const alipayOrderIn = plain(z.object({ result: z.string().min(1) }));

async function payByAlipay(payment: unknown): ReturnType<PayChannel['pay']> {
  const { resultStatus, memo } = await alipay.pay(alipayOrderIn(payment).result, 'qvzpay');
  const text = alipayTexts[resultStatus] ?? '其它支付错误';
  if (['9000', '8000', '6004'].includes(resultStatus)) return undefined;
  if (['5000', '6001'].includes(resultStatus)) return { result: 'warn', title: text, desc: memo };
  return { result: 'fail', title: '支付失败', desc: memo || text };
}

const weChatOrderIn = plain(z.looseObject({}).refine(fields => Object.keys(fields).length > 0));

async function payByWeChat(payment: unknown): ReturnType<PayChannel['pay']> {
  const { errCode, errStr: desc } = await weChatPay.pay(weChatOrderIn(payment));
  if (errCode === 0) return undefined;
  return errCode === -2 ? { result: 'warn', title: '用户取消', desc } : { result: 'fail', title: '支付失败', desc };
}

export const PAY_CHANNELS: readonly [PayChannel, PayChannel] = [
  { type: 'alipay', name: '支付宝', icon: alipayIcon, paytype: 'ALIPAY_APP', pay: payByAlipay },
  { type: 'wechat', name: '微信', icon: weChatIcon, paytype: 'WX', pay: payByWeChat },
];
