import { payAtCashier } from './demoCashier';
import type { WeChatPayResult } from './weChatPay';

export const weChatPay = { pay: (request: Record<string, unknown>) => payAtCashier<WeChatPayResult>('WX', request, { errCode: 0 }) };
