import { orderBy } from 'es-toolkit';
import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { formatTime } from '../../world/clock';
import { POWER, WATER } from '../../world/energyKinds';
import { placeOf } from '../../world/places';
import { balanceOf, movementsOf, yuan } from '../../world/prepaid/ledger';
import { findOrder, hasArrived, placeOrder } from '../../world/prepaid/orders';
import { accountOf, metersByFeeder, tenantsPaidBy, type Account } from '../../world/prepaid/tenants';
import { channels, Paytype } from './channels';
import { readingsOf } from './readings';

const accountsOf = ({ user }: Call) => tenantsPaidBy(user).flatMap(({ accounts }) => accounts);
const askedAccount = (call: Call) => accountsOf(call).find(({ id }) => id === call.text('accountId')) ?? refuse('账户不存在或无权操作');

const accountEntry = (account: Account) => ({ id: account.id, lxName: account.name, amount: yuan(balanceOf(account)) });

function consumers({ user }: Call) {
  const meters = metersByFeeder();
  return tenantsPaidBy(user).map(tenant => {
    const { id, name, customer, feeder, accounts } = tenant;
    const [meter, power, water] = [meters.get(feeder.id), accountOf(tenant, POWER), accountOf(tenant, WATER)];
    return {
      id,
      name,
      addr: placeOf(customer.orgNo).address,
      phone: user.mobile,
      consBuro: customer.orgNo,
      accountList: accounts.map(accountEntry),
      elecList: meter && power ? [{ meterId: String(meter.id), name: meter.name, ...readingsOf(power) }] : [],
      waterList: water ? [{ meterId: water.id, name: `${feeder.name}水表`, ...readingsOf(water) }] : [],
    };
  });
}

function transactions(call: Call) {
  const account = askedAccount(call);
  const oldestFirst = orderBy(movementsOf(account), ['time'], ['asc']).map(({ time, fen }, at) => ({
    id: `${account.id}-${at}`,
    deriction: fen > 0 ? '充值' : `${account.kind.alias}费扣款`,
    payTime: formatTime(time),
    amount: yuan(fen).toFixed(2),
  }));
  return call.paged(oldestFirst.reverse());
}

const MOST_YUAN = 50_000;

function order(call: Call) {
  const { paytype, amount } = call.read({ paytype: Paytype, amount: z.number() });
  const account = askedAccount(call);
  const fen = Math.round(amount * 100);
  if (amount <= 0 || amount > MOST_YUAN) refuse(`单笔充值金额须大于0且不超过${MOST_YUAN}元`);
  if (yuan(fen) !== amount) refuse('充值金额最多两位小数');
  const placed = placeOrder({ account, fen, subject: call.text('subject') });
  return { orderId: placed.id, ...channels[paytype].paymentOf(placed) };
}

function orderState(call: Call) {
  const found = findOrder(call.text('orderId'));
  if (!found || !accountsOf(call).includes(found.account)) refuse('订单不存在');
  return { orderId: found.id, status: hasArrived(found) ? '1' : '0' };
}

export default () => {
  const at = 'rest-service/QVZ/account/';
  rest.post(`${at}queryConsumerInfo`, withStatus(consumers));
  rest.post(
    `${at}queryAccountInfo`,
    withStatus(call => accountsOf(call).map(accountEntry)),
  );
  rest.post(`${at}queryAccountDetail`, withStatus(transactions));
  rest.post(`${at}getOrderInfo`, withStatus(order));
  rest.post(`${at}queryOrderInfo`, withStatus(orderState));
};
