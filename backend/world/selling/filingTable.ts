import { refuse } from '../../answer';
import { demoTable } from '../demoTable';
import { findUser, orgs, type User } from '../organisations';
import { recordStatusNames, type FilingRecord, type RecordStatus } from './Filing';
import { companies, roleOf, salesmenOfTeam, signCompany } from './sales';
import { seedFiling } from './seedFiling';

export const filing = demoTable(seedFiling);

const teamOf = (companyNo?: string) => orgs.get(companyNo ?? '')?.parentNo;

/** A salesman works on the companies of his team, signed or not. */
function reaches(user: User, companyNo?: string) {
  const role = roleOf(user);
  return role === 'staff' || user.orgNo === (role === 'salesman' ? teamOf(companyNo) : companyNo);
}

export const companyInReach = (user: User, companyNo: string) => {
  const company = companies().find(({ orgNo }) => orgNo === companyNo) ?? refuse('请选择客户企业');
  return reaches(user, companyNo) ? company : refuse('无权操作该企业');
};

export const recordsOf = (user: User) => filing().records.filter(record => record.sqrNo === user.userNo || reaches(user, record.companyNo));

/** Of those that a salesman sees, the ones that he holds. */
export const ownRecordsOf = (user: User) => recordsOf(user).filter(record => roleOf(user) !== 'salesman' || record.sqrNo === user.userNo);

export const recordFor = (user: User, uuid: string) =>
  recordsOf(user).find(record => record.uuid === uuid) ?? refuse('备案记录不存在或无权查看');

/** A record for one of the provider's people to take a step with; with a status, only while it has that one. */
export function recordToChange(user: User, uuid: string, status?: RecordStatus): FilingRecord {
  const record = recordFor(user, uuid);
  if (roleOf(user) === 'customer') refuse('该操作由售电业务员办理');
  if (status && record.recordStatus !== status) refuse(`当前状态为${recordStatusNames[record.recordStatus]}，不能进行此操作`);
  return record;
}

/** The company goes to whoever holds its record, or to its team's first salesman where that is nobody of the team. */
export function signFor({ companyNo, sqrNo }: FilingRecord): void {
  const team = salesmenOfTeam(teamOf(companyNo) ?? '');
  const salesman = team.find(one => one === findUser(sqrNo ?? '')) ?? team[0];
  if (companyNo && salesman) signCompany(companyNo, salesman.userNo);
}
