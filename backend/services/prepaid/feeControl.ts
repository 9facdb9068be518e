import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { CODE } from '../../world/accounts';
import { SECOND } from '../../world/clock';
import { demoTable } from '../../world/demoTable';
import { contactOf } from '../../world/places';
import { isClosed, switchBreaker } from '../../world/plant/breakers';
import { balanceOf, yuan } from '../../world/prepaid/ledger';
import { metersByFeeder, parkNameOf, parksOf, tenantsIn, type Tenant } from '../../world/prepaid/tenants';

const Operation = z.enum(['CUTOFF', 'SETUP']);

const CODE_LIFE = 180 * SECOND;
/** 1P9 of 恒润食品: its meter takes a command, and carries it out later. */
const SLOW = { feederId: 11_000_123, time: 10 * SECOND };

const control = demoTable(() => ({ silentParks: new Set<string>(), codesValidUntil: new Map<string, number>() }));

const askedPark = ({ user, text }: Call) => parksOf(user).find(({ orgNo }) => orgNo === text('gbBuro')) ?? refuse('园区不存在或无权操作');

const powerBalanceOf = ({ accounts: [power] }: Tenant) => (power ? balanceOf(power) : 0);

/** Only the second may be cut off. */
const states = {
  held: { status: 1, statusName: '保电' },
  arrears: { status: 2, statusName: '欠费' },
  cutOff: { status: 3, statusName: '已断电' },
  paid: { status: 0, statusName: '正常' },
};

function stateOf(tenant: Tenant) {
  if (!isClosed(tenant.feeder)) return states.cutOff;
  if (tenant.isHeld) return states.held;
  return powerBalanceOf(tenant) < 0 ? states.arrears : states.paid;
}

function withMeters(tenants: Tenant[]) {
  const meters = metersByFeeder();
  return tenants.map(tenant => ({ tenant, meterId: meters.get(tenant.feeder.id)?.id.toString() }));
}

const tenantOfMeter = (tenants: Tenant[], id: string) =>
  withMeters(tenants).find(({ meterId }) => meterId === id)?.tenant ?? refuse('表计不存在或无权操作');

function rows(call: Call) {
  const { type } = call.read({ type: Operation });
  const isListed = (tenant: Tenant) => (type === 'SETUP' ? !isClosed(tenant.feeder) : tenant.isHeld || powerBalanceOf(tenant) < 0);
  return withMeters(tenantsIn(askedPark(call)).filter(isListed)).map(({ tenant, meterId }) => ({
    meterId,
    consName: tenant.name,
    amount: yuan(powerBalanceOf(tenant)),
    ...stateOf(tenant),
  }));
}

/** Without a meter, all of the park that may be cut off. */
function targetsOf(call: Call): Tenant[] {
  const { type, meterId } = call.read({ type: Operation, meterId: z.string() });
  const tenants = tenantsIn(askedPark(call));
  if (!meterId) {
    const due = withMeters(tenants).filter(row => row.meterId && stateOf(row.tenant) === states.arrears);
    return type === 'CUTOFF' && due.length ? due.map(({ tenant }) => tenant) : refuse('没有可批量操作的用户');
  }
  const tenant = tenantOfMeter(tenants, meterId);
  const state = stateOf(tenant);
  if (state !== (type === 'CUTOFF' ? states.arrears : states.cutOff)) refuse(`该用户状态为${state.statusName}，不能${wordOf(call)}`);
  return [tenant];
}

const wordOf = ({ args }: Call) => (args.type === 'CUTOFF' ? '断电' : '上电');
const phonesOf = (call: Call) => [...new Set([call.user.mobile, contactOf(askedPark(call).orgNo)?.mobile ?? call.user.mobile])];

function confirmation(call: Call) {
  const targets = targetsOf(call);
  const { meterId, type } = call.args;
  const whom = meterId ? targets[0]?.name : `${parkNameOf(askedPark(call))}的${targets.length}户欠费用户`;
  return { confirmMemo: `确定对${whom}执行${wordOf(call)}操作吗？`, phoneList: phonesOf(call), meterId, type };
}

const purposeOf = (call: Call) => JSON.stringify([askedPark(call).orgNo, call.args.meterId, call.text('phone')]);

function sendCode(call: Call) {
  if (!phonesOf(call).includes(call.text('phone'))) refuse('该号码不能接收验证码');
  control().codesValidUntil.set(purposeOf(call), Date.now() + CODE_LIFE);
}

/** Tells whether all have been switched by the time of the reply. */
function command(call: Call) {
  const state = control();
  const purpose = purposeOf(call);
  if (call.text('code') !== CODE) refuse('验证码错误');
  if ((state.codesValidUntil.get(purpose) ?? 0) < Date.now()) refuse('验证码已失效，请重新获取');
  const feeders = targetsOf(call).map(({ feeder }) => feeder);
  state.codesValidUntil.delete(purpose);
  for (const feeder of feeders) {
    const carryOut = () => state === control() && switchBreaker(feeder, call.args.type === 'SETUP');
    if (feeder.id === SLOW.feederId) setTimeout(carryOut, SLOW.time).unref?.();
    else carryOut();
  }
  return feeders.every(({ id }) => id !== SLOW.feederId);
}

export default () => {
  const at = 'rest-service/QVZ/meterfee/';
  const parks = ({ user }: Call) =>
    parksOf(user).map(park => ({ gbBuro: park.orgNo, gbName: parkNameOf(park), noteSwith: !control().silentParks.has(park.orgNo) }));
  const setNotices = (call: Call) =>
    void control().silentParks[call.read({ noteSwith: z.boolean() }).noteSwith ? 'delete' : 'add'](askedPark(call).orgNo);
  const hold = ({ user, text, read }: Call) => {
    tenantOfMeter(parksOf(user).flatMap(tenantsIn), text('meterId')).isHeld = read({ holdPower: z.boolean() }).holdPower;
  };

  rest.post(`${at}queryGardenBlockInfo`, withStatus(parks));
  rest.post(`${at}saveGardenBlockInfo`, withStatus(setNotices));
  rest.post(`${at}queryMeterFeeControlInfo`, withStatus(rows));
  rest.post(`${at}saveHoldPowerInfo`, withStatus(hold));
  rest.post(`${at}getControlConfirmInfo`, withStatus(confirmation));
  rest.post(`${at}sendValidCode`, withStatus(sendCode));
  rest.post(`${at}sendMeterControl`, async call => {
    let isDone = true;
    const reply = await withStatus(() => void (isDone = command(call)))(call);
    return isDone ? reply : { status: 2, message: '指令已下发，请稍后查看状态' };
  });
};
