import { createHmac, randomBytes } from 'node:crypto';

import { formatTime } from '../clock';
import { demoTable } from '../demoTable';
import { credit } from './ledger';
import type { Account } from './tenants';

export interface Order {
  readonly id: string;
  readonly account: Account;
  readonly subject: string;
  readonly fen: number;
  /** When its money arrives; absent until it is paid. */
  arrivesAt?: number;
}

const table = demoTable(() => ({ orders: new Map<string, Order>(), key: randomBytes(32) }));

export function placeOrder(order: Omit<Order, 'id'>): Order {
  const { orders } = table();
  const placed = { ...order, id: formatTime(Date.now(), 'YYYYMMDDHHmmss') + String(orders.size + 1).padStart(6, '0') };
  orders.set(placed.id, placed);
  return placed;
}

export const findOrder = (id: string) => table().orders.get(id);

/** Of all the fields that go to a payment app, in whatever order they stand. */
export const signatureOf = (fields: Record<string, string>) =>
  createHmac('sha256', table().key)
    .update(JSON.stringify(Object.entries(fields).sort(([one], [other]) => one.localeCompare(other))))
    .digest('hex');

/** Once, however often it is paid. */
export function payOrder(order: Order, delay = 0): void {
  if (order.arrivesAt !== undefined) return;
  order.arrivesAt = Date.now() + delay;
  credit(order.account, { time: order.arrivesAt, fen: order.fen });
}

export const hasArrived = ({ arrivesAt = Infinity }: Order) => arrivesAt <= Date.now();
