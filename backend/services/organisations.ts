/*
 * Answers what the app asks about organisations, departments and users, over the newer, the older
 * and the legacy calls. The simple lookups are rows of two tables, and each row becomes a route at
 * start, so a new lookup needs only a new row. The keyword searches share one function, which
 * limits the hits to the caller's organisation. The world's maps are only read here.
 */
import { refuse } from '../answer';
import { BUSINESS, legacy } from '../legacy';
import { entity, list, micro } from '../micro';
import { rest } from '../rest';
import {
  chainTo,
  childDepts,
  childOrgs,
  depts,
  findUser,
  findUserById,
  hasSolar,
  orgs,
  orgsUnder,
  OrgType,
  users,
  usersOfDept,
  type Dept,
  type Org,
  type User,
} from '../world/organisations';

const SECURITY = 'security-microservice-business/security';

/** [path, argument, what it finds] of the newer calls. */
const newer: [path: string, argument: string, find: (value: string) => object | undefined][] = [
  ['organization/org/get', 'orgNo', no => orgs.get(no)],
  ['organization/org/child/list', 'orgNo', childOrgs],
  ['organization/dept/get', 'deptNo', no => depts.get(no)],
  ['organization/dept/list/org', 'orgNo', childDepts],
  ['organization/dept/child/list', 'deptNo', childDepts],
  ['user/simple/no', 'userNo', findUser],
  ['user/simple/list/dept', 'deptNo', usersOfDept],
];

/** [method, argument, field of the reply, what it finds] of the older calls. */
const older: [method: string, argument: string, field: string, find: (value: string) => object | undefined][] = [
  ['GetUser', 'userNo', 'userInfo', findUser],
  ['GetUserById', 'userId', 'userInfo', findUserById],
  ['GetUsersByOrg', 'orgNo', 'userInfos', no => [...users.values()].filter(user => user.orgNo === no)],
  ['GetUsersByDept', 'deptNo', 'userInfos', usersOfDept],
  ['GetOrg', 'orgNo', 'orgInfo', no => orgs.get(no)],
  ['GetOrgsByParent', 'parentNo', 'orgInfos', childOrgs],
  ['GetDept', 'deptNo', 'deptInfo', no => depts.get(no)],
  ['GetDeptsByParent', 'parentNo', 'deptInfos', childDepts],
  ['GetDeptsByOrg', 'orgNo', 'deptInfos', no => [...depts.values()].filter(dept => dept.orgNo === no)],
];

const MOST_HITS = 30;

/**
 * A chain mixes organisations, departments and users, and `orgType` is what tells them apart. The
 * other two must therefore never get a field of that name.
 */
const isOrg = (entry: object): entry is Org => 'orgType' in entry;

/** Finds by name within the organisation of whoever asks, with the way down to each hit. */
function search<Row extends Org | Dept | User>(path: string, rows: Map<string, Row>, name: keyof Row, above: keyof Row): void {
  micro.post(`${SECURITY}/${path}/list/keyword`, ({ text, user }) => {
    const keyword = text('keyword');
    // Matches everywhere first. Hits outside the caller's organisation fall away below, and only
    // then is the list cut, so they use up none of the 30 places.
    const hits = [...rows.values()].filter(row => String(row[name]).includes(keyword));
    const found = hits.flatMap(row => {
      const chain = [...chainTo(String(row[above])), row];
      const own = chain.findIndex(entry => isOrg(entry) && entry.orgNo === user.orgNo);
      // The way down starts at the caller's organisation and leaves out the hit itself. With the
      // chain top, A, B, department, user and a caller from A, `own` is 1 and the seniors are A, B
      // and the department. A hit on the caller's own organisation has no seniors.
      const seniors = chain.slice(own, -1) as (Org | Dept)[];
      const seniorIdPairs = seniors.map(entry =>
        isOrg(entry) ? { key: entry.orgNo, value: 'Org' } : { key: entry.deptNo, value: 'Dept' },
      );
      // -1 means that the caller's organisation is not on the way to this row, so the row is
      // dropped.
      return own < 0 ? [] : [{ ...row, seniorIdPairs }];
    });
    return list(found.slice(0, MOST_HITS));
  });
}

interface OrgTree extends Org {
  /**
   * Null, not an empty list, where nothing lies below.
   */
  childList: OrgTree[] | null;
}

/**
 * Calls itself for each child and ends at organisations without any, so the parents must never
 * form a circle.
 */
function treeOf(org: Org): OrgTree {
  const children = childOrgs(org.orgNo);
  return { ...org, childList: children.length ? children.map(treeOf) : null };
}

export default () => {
  for (const [path, argument, find] of newer) {
    micro.post(`${SECURITY}/${path}`, ({ text }) => {
      // Only a missing entry is refused; an empty list is a proper answer.
      const found = find(text(argument)) ?? refuse(`没有找到 ${text(argument)}`);
      return Array.isArray(found) ? list(found) : entity(found);
    });
  }
  for (const [method, argument, field, find] of older) {
    // Unlike the newer calls, these do not refuse when nothing is found: the field is simply
    // undefined.
    rest.post(`security-openservice/security/${method}`, ({ text }) => ({ [field]: find(text(argument)) }));
  }
  search('organization/org', orgs, 'orgName', 'parentNo');
  // The chain is built from the number above each row and the row is added by hand, so a
  // department is looked up by its parent and a user by the department.
  search('organization/dept', depts, 'deptName', 'parentNo');
  search('user/simple', users, 'userName', 'deptNo');

  // The customers that let the provider work for them in an area; the PV areas want solar panels.
  micro.post('apply-common-microservice-business/apply/common/getGrantSubburoList', ({ text, user }) => {
    const customers = orgsUnder(user.orgNo).filter(org => org.orgType === OrgType.consumer);
    return list(['BM006', 'BM008'].includes(text('appCode')) ? customers.filter(hasSolar) : customers);
  });
  legacy.on(BUSINESS, 'Resource_Handler', 'getOrg', ({ user }) => treeOf(orgs.get(user.orgNo) ?? refuse('组织不存在', '5001')));
};
