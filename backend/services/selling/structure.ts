/*
 * Answers who sells to which company, as a tree cut to the caller's role, and gives the people and
 * regions around it. The node functions nest: a team holds salesmen and companies, a salesman
 * holds companies. `roleOf` decides which tree a caller gets, which code stands for the role and
 * where the search for a contact starts.
 */
import { refuse } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { orgs, TOP_ORG, type Org, type User } from '../../world/organisations';
import { certificationOf } from '../../world/selling/certifications';
import { regionCodesOf, regionsOfLevel } from '../../world/selling/regions';
import { companies, companiesOf, roleOf, salesmanOf, salesmen, salesmenOfTeam, teams } from '../../world/selling/sales';
import { serveSelling } from './serveSelling';

const ROLE_CODES = { staff: 10, salesman: 20, customer: 30 };

const companyNode = ({ orgNo, orgName }: Org) => ({ id: orgNo, type: 'company', name: orgName, areaList: [regionCodesOf(orgNo).area] });

const salesmanNode = (salesman: User) => ({
  id: salesman.userNo,
  type: 'user',
  name: salesman.userName,
  sub: companiesOf(salesman).map(companyNode),
});

/**
 * Companies whose parent is the team stand beside its salesmen, even if a salesman's node holds
 * them too.
 */
function teamNode({ orgNo, abbreviation }: Org) {
  const own = companies().filter(({ parentNo }) => parentNo === orgNo);
  return { id: orgNo, type: 'org', name: abbreviation, sub: [...salesmenOfTeam(orgNo).map(salesmanNode), ...own.map(companyNode)] };
}

/**
 * The keys must match what `roleOf` gives. A customer gets bare company nodes, with no team or
 * salesman above.
 */
const trees = {
  staff: () => [{ id: TOP_ORG, type: 'org', name: orgs.get(TOP_ORG)?.orgName, sub: teams().map(teamNode) }],
  salesman: (user: User) => [salesmanNode(user)],
  customer: (user: User) => companiesOf(user).map(companyNode),
};

/** A customer's own salesman, else one of the caller's branch. */
function contactFor(user: User) {
  if (roleOf(user) === 'salesman') return user;
  // A customer's branch is the parent of the company; staff belong to their own organisation.
  const teamNo = roleOf(user) === 'customer' ? orgs.get(user.orgNo)?.parentNo : user.orgNo;
  // Goes from near to far: the company's salesman, the first of the branch, then the first of all.
  // It refuses only if there is no salesman.
  return salesmanOf(user.orgNo) ?? salesmenOfTeam(teamNo ?? '')[0] ?? salesmen()[0] ?? refuse('没有业务负责人');
}

/** Who sells to whom, and where. */
export default () => {
  serveSelling({
    QueryOrgStructureData: ({ user }) => trees[roleOf(user)](user),
    QueryUserInfo: ({ user }) => ({
      type: ROLE_CODES[roleOf(user)],
      userAuthorizedStatus: certificationOf('user', user),
      companyAuthorizedStatus: certificationOf('company', user),
    }),
    QueryEpowerSaleYwfzrList: () => salesmen().map(({ userNo, userName, mobile }) => ({ userNo, userName, mobile })),
  });

  // Success and refusal are told as 1 and 0 here, set explicitly rather than left to `withStatus`.
  rest.post(
    'rest-service/charge/queryCityByLevel',
    withStatus(({ number }) => regionsOfLevel(number('level')), { done: 1, refused: 0 }),
  );

  rest.on('rest-service/newenergy/energyexfunction', {
    getrecordholder: ({ user }) => {
      const { userName, mobile } = contactFor(user);
      return { recordholderinfo: { people: userName, phone: mobile } };
    },
  });
};
