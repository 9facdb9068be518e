import type { AlipayResult } from './alipay';
import { payAtCashier } from './demoCashier';

export const alipay = { pay: (order: string) => payAtCashier<AlipayResult>('ALIPAY_APP', order, { resultStatus: '6004' }) };
