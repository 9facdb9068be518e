import { requireOptionalNativeModule } from 'expo';

import { UserAccessibleError } from '~/core/errors/userAccessible';

export interface AlipayResult {
  resultStatus: string;
  memo?: string;
}

interface Alipay {
  /** Rejects only when nothing has reached the payment app. Once something has, an unknown outcome is the code "6004". */
  pay(order: string, scheme: string): Promise<AlipayResult>;
}

/** Hands an order to Alipay, in a build that has its library. */
export const alipay: Alipay = requireOptionalNativeModule<Alipay>('Alipay') ?? {
  pay: () => Promise.reject(new UserAccessibleError('未安装支付组件')),
};
