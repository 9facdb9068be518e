import { z } from 'zod';

import { yuan } from '../../world/prepaid/ledger';
import { signatureOf, type Order } from '../../world/prepaid/orders';

type Fields = Record<string, string>;

export const Paytype = z.enum(['ALIPAY_APP', 'WX']);

interface Channel {
  /** What the reply to an order carries for the payment app. */
  paymentOf: (order: Order) => object;
  /** The fields again, out of what the app has handed on, and the one that names the order. */
  fieldsIn: (payment: unknown) => Fields | undefined;
  idField: string;
  answers: Record<'paid' | 'delayed' | 'failed' | 'cancelled', object>;
}

const signed = (fields: Fields) => ({ ...fields, sign: signatureOf(fields) });

/** Each payment app's own form of an order, and its own codes. */
export const channels: Record<z.infer<typeof Paytype>, Channel> = {
  ALIPAY_APP: {
    paymentOf: ({ id, subject, fen }) => ({
      result: new URLSearchParams(signed({ out_trade_no: id, subject, total_amount: yuan(fen).toFixed(2) })).toString(),
    }),
    fieldsIn: payment => (typeof payment === 'string' ? Object.fromEntries(new URLSearchParams(payment)) : undefined),
    idField: 'out_trade_no',
    answers: {
      paid: { resultStatus: '9000', memo: '' },
      delayed: { resultStatus: '8000', memo: '' },
      failed: { resultStatus: '4000', memo: '付款账户余额不足' },
      cancelled: { resultStatus: '6001', memo: '支付未完成' },
    },
  },
  WX: {
    paymentOf: ({ id }) => signed({ partnerId: '1900000000', prepayId: id, timeStamp: String(Math.floor(Date.now() / 1000)) }),
    fieldsIn: payment => z.record(z.string(), z.string()).safeParse(payment).data,
    idField: 'prepayId',
    answers: {
      paid: { errCode: 0, errStr: '' },
      delayed: { errCode: 0, errStr: '' },
      failed: { errCode: -1, errStr: '付款账户余额不足' },
      cancelled: { errCode: -2, errStr: '支付未完成' },
    },
  },
};
