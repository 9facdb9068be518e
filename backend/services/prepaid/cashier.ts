import type { Hono } from 'hono';
import { z } from 'zod';

import { SECOND } from '../../world/clock';
import { yuan } from '../../world/prepaid/ledger';
import { findOrder, payOrder, signatureOf } from '../../world/prepaid/orders';
import { channels, Paytype } from './channels';

const Visit = z.object({ paytype: Paytype, payment: z.unknown(), choice: z.enum(['paid', 'delayed', 'failed', 'cancelled']).optional() });

function orderIn({ paytype, payment }: z.infer<typeof Visit>) {
  const { fieldsIn, idField } = channels[paytype];
  const { sign, ...fields } = fieldsIn(payment) ?? {};
  return sign === signatureOf(fields) ? findOrder(fields[idField] ?? '') : undefined;
}

/** Stands in for both payment apps in a browser: without a choice it tells what an order is for, with one it settles it. */
export default (app: Hono) => {
  app.post('/_relay/cashier', async c => {
    const visit = Visit.safeParse(await c.req.json().catch(() => undefined)).data;
    const order = visit && orderIn(visit);
    if (!visit || !order) return c.json({ message: '订单无效' }, 400);
    const { paytype, choice } = visit;
    if (!choice) return c.json({ subject: order.subject, amount: yuan(order.fen) });
    if (choice === 'paid') payOrder(order);
    if (choice === 'delayed') payOrder(order, 10 * SECOND);
    return c.json(channels[paytype].answers[choice]);
  });
};
