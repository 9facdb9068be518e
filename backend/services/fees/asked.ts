import { refuse, type Call } from '../../answer';
import { gridAccountsUnder } from '../../world/meteringPoints';
import { periodAt } from '../../world/periods';
import { askedTime } from '../energy/asked';

export const CHARGE_CENTER = 'electric-charge-center-microservice-business';

/** What a service calls its arguments. */
type Names = Record<'org' | 'account' | 'point' | 'bay' | 'month', string>;

export const billNames: Names = { org: 'subburo', account: 'houseId', point: 'meteId', bay: 'bayId', month: 'endDate' };

export const analysisNames: Names = {
  org: 'orgNo',
  account: 'customerPrimaryId',
  point: 'pointPrimaryId',
  bay: 'assetPrimaryId',
  month: 'endAt',
};

/** The account, the device that a call is about (its bay, else its point, else the whole account), and the month with its year. */
export function askedSubject(call: Call, names: Names) {
  const { user, text, args } = call;
  const account =
    gridAccountsUnder(user.orgNo).find(({ id, orgNo }) => id === text(names.account) && orgNo === text(names.org)) ??
    refuse('户号不存在或无权查看');
  const point = args[names.point]
    ? (account.points.find(({ id }) => id === text(names.point)) ?? refuse('计量点不存在'))
    : account.points[0];
  const device = args[names.bay]
    ? (point.splitInto.find(({ id }) => String(id) === text(names.bay)) ?? refuse('间隔不存在'))
    : point.device;
  const time = askedTime(call, names.month);
  return { account, device, month: periodAt('month', time), year: periodAt('year', time) };
}
