import { requireOptionalNativeModule } from 'expo';

import { UserAccessibleError } from '~/core/errors/userAccessible';

export interface WeChatPayResult {
  errCode: number;
  errStr?: string;
}

interface WeChatPay {
  /** Rejects only when nothing has reached the payment app. Once something has, an unknown outcome is 0: the server tells then. */
  pay(request: Record<string, unknown>): Promise<WeChatPayResult>;
}

/** Hands an order to WeChat, in a build that has its library. */
export const weChatPay: WeChatPay = requireOptionalNativeModule<WeChatPay>('WeChatPay') ?? {
  pay: () => Promise.reject(new UserAccessibleError('未安装支付组件')),
};
