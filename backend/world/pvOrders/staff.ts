import { findUser, NEW_BRANCH, orgs, OrgType, users, UserState, type User } from '../organisations';

const REVIEWERS = 7;

export const demoAccountOf = (orgNo: string) => findUser(orgNo === NEW_BRANCH ? 'demonew' : 'demo') as User;

/** The people of an organisation, without the demo's accounts. */
export const staffOf = (org: string) =>
  [...users.values()].filter(
    ({ orgNo, userState, userNo }) => orgNo === org && userState === UserState.valid && !userNo.startsWith('demo'),
  );

/** Who may be named to accept an order of a type. Customers accept none. */
export function reviewersOf(orgNo: string, orderType: string): User[] {
  if (orgs.get(orgNo)?.orgType === OrgType.consumer) return [];
  const others = orgNo === NEW_BRANCH && orderType === 'PVCLEAN' ? [] : staffOf(orgNo);
  return [demoAccountOf(orgNo), ...others].slice(0, REVIEWERS);
}
