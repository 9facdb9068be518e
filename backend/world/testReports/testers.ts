import { equipmentOf, type ClassName, type Equipment } from '../equipment';
import { depts, orgs, orgsUnder, OrgType, TOP_ORG, usersOfDept, type User } from '../organisations';

/** The people of the head office's test crew. */
export function testers(): User[] {
  const crew = [...depts.values()].find(({ deptName }) => deptName === '试验班');
  return usersOfDept(crew?.deptNo ?? '');
}

const isOfCustomer = ({ orgNo }: Equipment) => orgs.get(orgNo)?.orgType === OrgType.consumer;

/** The crew works in the customers' switch rooms. */
export const testedDevices = (className: ClassName, orgNo = TOP_ORG) => equipmentOf(orgNo, className).filter(isOfCustomer);

/** A user sees what was tested in their organisation and in those under it. */
export function seenBy(user: User) {
  const under = new Set(orgsUnder(user.orgNo).map(({ orgNo }) => orgNo));
  return ({ orgNo }: { orgNo: string }) => under.has(orgNo);
}
