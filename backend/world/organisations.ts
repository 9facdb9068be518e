import { demoTable } from './demoTable';
import { brands, cities, givenNames, places, surnames, trades } from './names';
import { seeded } from './seeded';

export const OrgType = { provider: '03', consumer: '04', branch: '30' } as const;
export const UserState = { valid: '01', expired: '02', deleted: '03', locked: '04' } as const;

export interface Org {
  orgNo: string;
  orgName: string;
  abbreviation: string;
  orgType: string;
  parentNo: string;
  orderNo: number;
}

export interface Dept {
  deptNo: string;
  deptName: string;
  deptAbbr: string;
  deptType: string;
  orgNo: string;
  /** The department above, or the organisation's number right under it. */
  parentNo: string;
  orderNo: number;
}

export interface User {
  userId: string;
  userNo: string;
  userName: string;
  readonly userState: string;
  orgNo: string;
  orgName: string;
  deptNo: string;
  deptName: string;
  mobile: string;
  email: string | null;
  locked: boolean;
  buroNo: string;
  buroName: string;
}

/** In the order of their making, which is also the order in which lists show them. */
export const orgs = new Map<string, Org>();
export const depts = new Map<string, Dept>();
export const users = new Map<string, User>();

/** The provider's own organisation, at the top of everything. */
export const TOP_ORG = '1000';
/** The branch that already works with the new screens. */
export const NEW_BRANCH = '1100';
/** The branch that has the new alarm pages within the legacy screens. */
export const SALES_BRANCH = '1200';

/** By user id: those who have closed their own account. Nothing else changes in this file's data. */
export const closedAccounts = demoTable(() => new Set<string>());

const chance = seeded(20260101);

type Team = string | [name: string, teams: string[]];

const headOffice: Team[] = [
  '总经理办公室',
  ['运维中心', ['运维一班', '运维二班', '抢修班', '试验班']],
  ['调度监控中心', ['监控一班', '监控二班']],
  '安全监察部',
  ['光伏运营部', ['光伏运维班', '清洗班']],
  ['市场营销部', ['售电业务组', '客户服务组']],
];
const branchOffice: Team[] = ['综合管理部', ['运维部', ['配电运维一班', '配电运维二班', '光伏运维班']], '安全生产部', '客户服务部'];
const customer: Team[] = [['动力设备部', ['配电班']], '安全环保部', '行政部'];

function addOrg(org: Omit<Org, 'orderNo'>, departments: Team[], staff: [low: number, high: number]): void {
  orgs.set(org.orgNo, { ...org, orderNo: childOrgs(org.parentNo).length + 1 });
  const addDept = (deptName: string, parentNo: string, orderNo: number, deptType: string) => {
    const deptNo = `${parentNo === org.orgNo ? org.orgNo.padEnd(6, '0') : parentNo}${String(orderNo).padStart(2, '0')}`;
    depts.set(deptNo, { deptNo, deptName, deptAbbr: deptName, deptType, orgNo: org.orgNo, parentNo, orderNo });
    const heads = chance.between(...staff);
    for (let at = 0; at < heads; at += 1) addUser(deptNo, {});
    return deptNo;
  };
  departments.forEach((entry, at) => {
    const [name, teams] = typeof entry === 'string' ? [entry, []] : entry;
    const deptNo = addDept(name, org.orgNo, at + 1, '01');
    teams.forEach((team, index) => addDept(team, deptNo, index + 1, '02'));
  });
}

function addUser(deptNo: string, { userState: ownState, ...own }: Partial<User>): User {
  const dept = depts.get(deptNo);
  const org = dept && orgs.get(dept.orgNo);
  if (!org) throw new Error(`No department ${deptNo}`);
  const count = String(users.size + 1).padStart(4, '0');
  const userNo = `${org.orgType === OrgType.consumer ? 'KH' : 'KV'}${count}`;
  const state = chance.chance(0.03) ? chance.pick([UserState.expired, UserState.locked]) : UserState.valid;
  const user: User = {
    userId: `u${count}`,
    userNo,
    userName: chance.pick([...surnames]) + chance.pick(givenNames),
    get userState() {
      return closedAccounts().has(user.userId) ? UserState.deleted : (ownState ?? state);
    },
    orgNo: org.orgNo,
    orgName: org.orgName,
    deptNo,
    deptName: dept.deptName,
    mobile: `1380000${count}`,
    email: chance.chance(0.7) ? `${userNo.toLowerCase()}@example.com` : null,
    locked: state === UserState.locked,
    buroNo: TOP_ORG,
    buroName: orgs.get(TOP_ORG)?.orgName ?? '',
    ...own,
  };
  users.set(user.userNo.toUpperCase(), user);
  return user;
}

export const childOrgs = (parentNo: string) => [...orgs.values()].filter(org => org.parentNo === parentNo);
export const childDepts = (parentNo: string) => [...depts.values()].filter(dept => dept.parentNo === parentNo);
export const usersOfDept = (deptNo: string) => [...users.values()].filter(user => user.deptNo === deptNo);

/** Those of an organisation who go out to work. The demo accounts are not among them: they get only what is meant for them. */
export const crewOf = (org: string) =>
  [...users.values()].filter(
    ({ orgNo, deptName, userState, userNo }) =>
      orgNo === org && /运维|抢修/.test(deptName) && userState === UserState.valid && !userNo.startsWith('demo'),
  );

/** People type their number in any case. */
export const findUser = (userNo: string) => users.get(userNo.toUpperCase());
export const findUserById = (userId: string) => [...users.values()].find(user => user.userId === userId);
export const findUserByMobile = (mobile: string) => [...users.values()].find(user => user.mobile === mobile);

/** The organisation and everything under it, parents first. */
export const orgsUnder = (orgNo: string): Org[] => {
  const org = orgs.get(orgNo);
  return org ? [org, ...childOrgs(orgNo).flatMap(child => orgsUnder(child.orgNo))] : [];
};

/** The organisation whose staff work for this one: a customer's branch, else itself. */
export function servingOrgOf(orgNo: string) {
  const org = orgs.get(orgNo);
  return org?.orgType === OrgType.consumer ? org.parentNo : orgNo;
}

/** Every other customer has solar panels on its roofs. */
export const hasSolar = ({ orgNo, orgType }: Org) => orgType === OrgType.consumer && Number(orgNo) % 2 === 1;

/** The chain of organisations and departments that ends with this one, topmost first. */
export function chainTo(parentNo: string): (Org | Dept)[] {
  const senior = depts.get(parentNo) ?? orgs.get(parentNo);
  return senior ? [...chainTo(senior.parentNo), senior] : [];
}

addOrg(
  { orgNo: TOP_ORG, orgName: 'Korvane电力服务有限公司', abbreviation: 'Korvane电力', orgType: OrgType.provider, parentNo: '' },
  headOffice,
  [2, 5],
);
/** Names as long as real ones, which differ only in the end: by number, in full and short. */
const longNames: Partial<Record<string, [orgName: string, abbreviation: string]>> = {
  110004: ['苏州华曜新材料科技股份有限公司工业园区第一分公司', '华曜新材料工业园区一分厂'],
  110005: ['苏州华曜新材料科技股份有限公司工业园区第二分公司', '华曜新材料工业园区二分厂'],
};
export const hasLongNames = ({ orgNo }: Org) => orgNo in longNames;

cities.forEach((city, index) => {
  const branchNo = String(1100 + index * 100);
  addOrg(
    { orgNo: branchNo, orgName: `Korvane电力${city}分公司`, abbreviation: `${city}分公司`, orgType: OrgType.branch, parentNo: TOP_ORG },
    branchOffice,
    [1, 4],
  );
  const factories = Array.from({ length: 5 }, (_, at) => `${brands[index * 5 + at]}${chance.pick(trades)}`);
  [...factories.map(name => `${name}有限公司`), ...places].forEach((name, at) => {
    const orgNo = `${branchNo}${String(at + 1).padStart(2, '0')}`;
    const [orgName, abbreviation] = longNames[orgNo] ?? [city + name, factories[at] ?? city + name];
    addOrg({ orgNo, orgName, abbreviation, orgType: OrgType.consumer, parentNo: branchNo }, customer, [0, 2]);
  });
});

/** The accounts that `npm start` prints come last, so that they move nobody else's number. */
export const demoAccounts = [
  ['demo', '陈志远', TOP_ORG, '运维一班'],
  ['demonew', '林晓雯', NEW_BRANCH, '配电运维一班'],
  ['demomfa', '周建国', TOP_ORG, '监控一班'],
  ['demofew', '吴桐', TOP_ORG, '客户服务组'],
  ['demolimited', '许清', NEW_BRANCH, '光伏运维班'],
  ['demosales', '沈嘉禾', SALES_BRANCH, '客户服务部'],
  ['democustomer', '顾文博', '120001', '动力设备部'],
  ['demoincome', '陆雪梅', '110003', '动力设备部'],
  ['demowell', '韩思远', '110010', '动力设备部'],
] as const;
for (const [userNo, userName, orgNo, team] of demoAccounts) {
  const dept = [...depts.values()].find(entry => entry.orgNo === orgNo && entry.deptName === team);
  const valid = { userState: UserState.valid, locked: false, email: `${userNo}@example.com` };
  addUser(dept?.deptNo ?? '', { userId: `u-${userNo}`, userNo, userName, ...valid });
}
