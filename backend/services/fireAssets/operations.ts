/*
 * Carries out commands to fire assets and lets a client ask afterwards whether they were done.
 * `issue` makes a handler from each entry of `commands`; it switches the breaker and files the
 * entry's feedback code under a new order id, which `polling` later compares with the code it is
 * given. An asset that is offline or can't be found leads to an empty order id or a status of 0,
 * not to a refusal.
 */
import { mapValues } from 'es-toolkit';
import { randomUUID } from 'node:crypto';

import type { Call, Handler } from '../../answer';
import { rest } from '../../rest';
import { demoTable } from '../../world/demoTable';
import { deviceUnder } from '../../world/equipment';
import { switchBreaker } from '../../world/plant/breakers';
import { isOnline } from '../../world/plant/links';

/** By order: the code under which it is reported as done. */
const orders = demoTable(() => new Map<string, string | undefined>());

const commands: Record<string, { closes?: boolean; feedback?: string }> = {
  trip: { closes: false, feedback: 'tk' },
  reset: { closes: true },
  start: { closes: true, feedback: 'qd' },
  stop: { closes: false, feedback: 'dk' },
  gzdhreset: {},
  sitermute: {},
};

function reachableAsset({ user, number }: Call) {
  const asset = deviceUnder(user.orgNo, number('devid'));
  return asset?.fire && isOnline(asset) ? asset : undefined;
}

function addressedAsset(call: Call) {
  const asset = reachableAsset(call);
  return asset?.fire?.sourceAddr === call.args.zdljdz ? asset : undefined;
}

const issue =
  ({ closes, feedback }: (typeof commands)[string]): Handler =>
  call => {
    const asset = addressedAsset(call);
    if (!asset) return { orderid: '' };
    // Compared with `undefined` because `false` is a command too: it opens the breaker.
    if (closes !== undefined) switchBreaker(asset, closes);
    const orderid = randomUUID();
    orders().set(orderid, feedback);
    return { orderid };
  };

export default () =>
  rest.on('rest-service/newenergy/xiandqhzcjgk', {
    ...mapValues(commands, issue),
    mute: call => ({ status: addressedAsset(call) ? '1' : '0' }),
    // After `trip`, asking with `tk` gives 2 and with `qd` gives 0.
    polling: ({ text }) => ({ status: orders().get(text('orderid')) === text('cz') ? 2 : 0 }),
    reversion: call => ({ status: reachableAsset(call) ? 1 : 0 }),
  });
