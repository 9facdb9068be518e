import { refuse, type Call } from '../../answer';
import { timeOf } from '../../world/clock';
import type { Org, User } from '../../world/organisations';
import { periodBetween } from '../../world/periods';
import { companiesOf, companyFor, salesmanOf } from '../../world/selling/sales';

function monthIn({ text }: Call, name: string) {
  const [, year, month] = /^(\d{4})(0[1-9]|1[0-2])$/.exec(text(name)) ?? refuse(`参数 ${name} 不是月份`);
  return timeOf(`${year}-${month}-01`);
}

/** The months from one argument to another, or the one of a single argument, as far as they have begun. */
export const monthsAsked = (call: Call, first: string, last = first) =>
  periodBetween('month', monthIn(call, first), monthIn(call, last)).slices;

/** Those that have figures: of the companies with these numbers, or of all that the user may see. */
export const buyersFor = (user: User, companyNos?: readonly string[]): Org[] =>
  (companyNos?.map(companyNo => companyFor(user, companyNo)) ?? companiesOf(user)).filter(({ orgNo }) => salesmanOf(orgNo));
