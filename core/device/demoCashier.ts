import { UserAccessibleError } from '~/core/errors/userAccessible';

import { Alert } from './alert';

const choices = { 支付: 'paid', 延迟到账: 'delayed', 支付失败: 'failed', 取消: 'cancelled' };

async function visit<Answer>(body: object): Promise<Answer> {
  const reply = await fetch('/_relay/cashier', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  });
  if (!reply.ok) throw new UserAccessibleError('收银台不接受该订单');
  return reply.json();
}

/** A browser has no payment app. The local back end reads the order, settles it as the user chooses, and answers in the channel's codes. */
export async function payAtCashier<Result>(paytype: string, payment: unknown, unknownOutcome: Result): Promise<Result> {
  const { subject, amount } = await visit<{ subject: string; amount: number }>({ paytype, payment });
  const choice = await new Promise<string>(resolve =>
    Alert.alert(
      '演示收银台',
      `${subject}\n¥${amount.toFixed(2)}`,
      Object.entries(choices).map(([text, value]) => ({
        text,
        style: value === choices.取消 ? 'cancel' : 'default',
        onPress: () => resolve(value),
      })),
    ),
  );
  return visit<Result>({ paytype, payment, choice }).catch(() => unknownOutcome);
}
