import { refuse, type Call } from '../../answer';
import { timeOf } from '../../world/clock';
import { orgsUnder } from '../../world/organisations';
import { periodBetween, sliceAt } from '../../world/periods';
import { billingMonthAt, incomingBaysOf } from '../../world/supply';
import { askedTime } from '../energy/asked';

/** Refuses one that is neither the user's own nor under it. */
export const orgOfUser = ({ user }: Call, orgNo: string) =>
  orgsUnder(user.orgNo).find(org => org.orgNo === orgNo) ?? refuse('单位不存在或无权查看');

export const askedOrg = (call: Call, name: string) => orgOfUser(call, call.text(name));

export const askedBays = (call: Call, name: string) => incomingBaysOf(askedOrg(call, name).orgNo);

/** The day of "2026-03-01", whatever time follows it. */
export function askedDay({ text }: Call, name: string) {
  const [date] = /^20\d\d-\d\d-\d\d/.exec(text(name)) ?? refuse(`参数 ${name} 不是日期`);
  return sliceAt('day', timeOf(date));
}

/** The month of "2026-03", or of a day in it. One of readings (抄表月) begins on the settling day of the month before. */
export const askedMonth = (call: Call, name: string, settleDay = 1) =>
  billingMonthAt(settleDay, sliceAt('month', askedTime(call, name)).from);

/** From `startDate` to `endDate`, both days included. */
export const askedDays = (call: Call) => periodBetween('day', askedDay(call, 'startDate').from, askedDay(call, 'endDate').from);
