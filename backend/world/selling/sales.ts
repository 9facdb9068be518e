import { once } from 'es-toolkit';

import { refuse } from '../../answer';
import { demoTable } from '../demoTable';
import { childOrgs, findUser, orgs, OrgType, TOP_ORG, users, UserState, type Org, type User } from '../organisations';

/** The branches are the sales teams, and their customers the companies. */
export const teams = once(() => childOrgs(TOP_ORG));
export const companies = once(() => teams().flatMap(team => childOrgs(team.orgNo)));

const SALESMEN_OF_A_TEAM = 2;

/** The latest to join each branch's customer service. */
export const salesmen = demoTable(() =>
  teams().flatMap(({ orgNo }) =>
    [...users.values()]
      .filter(user => user.orgNo === orgNo && user.deptName === '客户服务部' && user.userState === UserState.valid)
      .reverse()
      .slice(0, SALESMEN_OF_A_TEAM),
  ),
);

export const salesmenOfTeam = (teamNo: string) => salesmen().filter(({ orgNo }) => orgNo === teamNo);

export type Role = 'staff' | 'salesman' | 'customer';

export function roleOf(user: User): Role {
  if (orgs.get(user.orgNo)?.orgType === OrgType.consumer) return 'customer';
  return salesmen().includes(user) ? 'salesman' : 'staff';
}

/** Which of its team's salesmen has signed a company, by the last two digits of its number. The others are still to be won. */
const SIGNED_BY: Record<string, number> = { '01': 0, '02': 0, '03': 0, '05': 1, '08': 0, '10': 1 };

/** From the number of a signed company to that of its salesman. */
const holders = demoTable(() => {
  const signed = new Map<string, string>();
  for (const { orgNo, parentNo } of companies()) {
    const [nth, team] = [SIGNED_BY[orgNo.slice(-2)], salesmenOfTeam(parentNo)];
    const salesman = nth === undefined ? undefined : team[nth % team.length];
    if (salesman) signed.set(orgNo, salesman.userNo);
  }
  return signed;
});

/** Nobody while the company is not signed. */
export const salesmanOf = (companyNo: string): User | undefined => findUser(holders().get(companyNo) ?? '');

/** Puts a company under a salesman, or under another one. */
export const signCompany = (companyNo: string, salesmanNo: string) => void holders().set(companyNo, salesmanNo);

/** Staff see all companies, salesmen those that they have signed, and customers their own. */
export function companiesOf(user: User): Org[] {
  const role = roleOf(user);
  if (role === 'staff') return companies();
  return companies().filter(({ orgNo }) => (role === 'salesman' ? salesmanOf(orgNo) === user : orgNo === user.orgNo));
}

export const companyFor = (user: User, companyNo: string): Org =>
  companiesOf(user).find(({ orgNo }) => orgNo === companyNo) ?? refuse('无权查看该企业');
