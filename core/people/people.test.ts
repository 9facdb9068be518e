/** @jest-environment node */
import { QueryClient } from '@tanstack/react-query';

import { AuthActions, type AuthUser } from '~/core/login/auth';
import type { AppStore } from '~/core/store/AppStore';
import { configStore } from '~/core/store/configStore';
import { coreModules } from '~/core/testing/coreModules';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { OrgActiveSelector, putActiveOrg } from './activeOrg';
import { findOrg } from './findOrg';
import { loadOrg, loadOrganization, loadOrganizationSeniors } from './loadOrganizations';
import { getNodeKey, parseNodeKey } from './nodeKey';
import { getOrganizationKey, getOrganizationName, parseOrganizationKey, type OrganizationNode } from './organizationKey';
import { OrganizationActions, OrganizationSelector, putOrganization } from './organizationSlice';
import { buildTreeNode, fetchChildren, getAncestors, initializeFlatTableFromCache, withChildren } from './orgTable';
import { checkPermission } from './permissions';
import { queryDeptsOfOrg, queryOrg, queryOrgsOfOrg } from './queries';
import type { SecurityOrg, SecurityRecord } from './records';
import { loadUserInfo, UserInfoSelectors } from './userInfo';

const org = { orgNo: '1000', orgName: '公司', orgType: '03' };
const dept = { deptNo: '10_2', deptName: '运维部', deptType: '01', orgNo: '1000' };
const user = {
  userId: 'u1',
  userNo: 'KV01',
  userName: '王伟',
  userState: '01',
  orgType: '03',
  deptType: '01',
  deptNo: '10_2',
  mobile: '138',
};

describe('legacy keys', () => {
  it.each([
    ['a user, who also names a department and an organisation', user, undefined, 'U_KV01', '王伟'],
    ['a department', dept, undefined, 'D_10_2', '运维部'],
    ['what says its kind itself', { ...user, type: 'D' }, undefined, 'D_10_2', '王伟'],
    ['the kind that is asked for', user, 'D', 'D_10_2', '王伟'],
    ['a bare number', '1000', 'O', 'O_1000', undefined],
  ])('name %s', (_, source, type, key, name) => {
    expect(getOrganizationKey(source, type)).toBe(key);
    if (typeof source === 'object') expect(getOrganizationName(source)).toBe(name);
  });

  it.each([
    ['1000', undefined],
    ['', 'O'],
    [{ ...org, orgNo: '' }, undefined],
    [org, 'X'],
  ])('refuse %j as %s', (source, type) => {
    expect(() => getOrganizationKey(source, type)).toThrow(/^Invalid params of source:/);
  });

  it('give back number and kind, and so do the new ones', () => {
    expect(parseOrganizationKey('D_10_2')).toEqual(['D', '10_2']);
    expect(parseOrganizationKey('D')).toEqual(['D', '']);
    expect(parseNodeKey(getNodeKey('user', 'a_b'))).toEqual(['user', 'a_b']);
    expect([parseNodeKey('org'), parseNodeKey('team_1')]).toEqual([['org'], undefined]);
  });
});

const backEnd = startLocalBackEnd();
let store: AppStore;
const state = () => store.getState();
const node = (key: string) => OrganizationSelector.node(state(), key);
/** The last word of each call for people, with what it asked for. */
const asked = () =>
  backEnd.sent.flatMap(({ line, body }) =>
    line.includes('openservice') ? `${line.split('/').at(-1)} ${Object.values(JSON.parse(String(body))).join()}` : [],
  );
const signedIn = (userId: string) =>
  AuthActions.loggedIn({
    loginToken: 't',
    user: { userId, userNo: userId } as AuthUser,
    appInfo: [{ AppCode: '/a', AppName: '', Remark: '' }],
  });

beforeEach(() => {
  store = configStore(coreModules);
  backEnd.signIn();
});

describe('the table of nodes', () => {
  it('takes children before their parent, and keeps what a newer record does not tell', () => {
    store.dispatch(OrganizationActions.nodes([user], 'D_10_2'));
    expect([node('D_10_2'), node('U_KV01')?.parent]).toEqual([undefined, 'D_10_2']);
    store.dispatch(OrganizationActions.dept(dept));
    store.dispatch(OrganizationActions.dept({ ...dept, deptName: '检修部' }));
    expect(node('D_10_2')).toMatchObject({ deptName: '检修部', children: ['U_KV01'] });
    expect(OrganizationSelector.userOfId(state(), 'u1')?.userName).toBe('王伟');
    expect([['D_10_2'], ['U_KV01'], ['D_9']].map(([key]) => OrganizationSelector.isNodeLacking(state(), key!))).toEqual([
      false,
      false,
      true,
    ]);
  });

  it('has no node below itself', () => {
    store.dispatch(putOrganization([org]));
    store.dispatch(OrganizationActions.nodes([org, dept], 'O_1000'));
    expect(node('O_1000')).toMatchObject({ children: ['D_10_2'] });
    expect(node('O_1000')?.parent).toBeUndefined();
  });

  it('outlives a sign-out, but not the next user', () => {
    store.dispatch(signedIn('a'));
    store.dispatch(putOrganization([org]));
    store.dispatch(putActiveOrg(node('O_1000')!));
    store.dispatch(AuthActions.loggedOut());
    expect(OrgActiveSelector.root(state())).toEqual({ history: [] });
    store.dispatch(signedIn('a'));
    expect(node('O_1000')).toBeDefined();
    store.dispatch(signedIn('b'));
    expect(node('O_1000')).toBeUndefined();
  });
});

describe('loads', () => {
  it('share one request for each node, whether a row or a search hit wants it', async () => {
    const row = store.dispatch(loadOrganization('O_1000'));
    expect(loadOrganization.isPending(state(), 'O_1000')).toBe(true);
    await Promise.all([row, store.dispatch(loadOrganizationSeniors(['O_1000', 'D_10000002'])), store.dispatch(loadOrg('1000'))]);
    expect(asked().sort()).toEqual(
      ['GetDeptsByParent 1000', 'GetDeptsByParent 10000002', 'GetOrg 1000', 'GetOrgsByParent 1000', 'GetUsersByDept 10000002'].sort(),
    );
    expect(node('D_10000002')).toMatchObject({
      deptName: '运维中心',
      parent: 'O_1000',
      children: expect.arrayContaining(['D_1000000201']),
    });

    backEnd.sent.length = 0;
    await store.dispatch(loadOrganizationSeniors(['O_1000', 'D_10000002']));
    await store.dispatch(loadOrganizationSeniors([]));
    await store.dispatch(loadOrganization('U_demo'));
    expect(asked()).toEqual([]);
  });

  it('keep what did arrive when a part fails, and can be repeated', async () => {
    await backEnd.fail({ match: 'GetUsersByDept', status: 500, times: 1 });
    await store.dispatch(loadOrganizationSeniors(['O_1000', 'D_10000002']));
    expect(loadOrganizationSeniors.error(state(), ['O_1000', 'D_10000002'])).toBeDefined();
    expect([node('O_1000')?.children?.length, node('D_10000002')?.children]).toEqual([12, undefined]);
    await store.dispatch(loadOrganizationSeniors(['O_1000', 'D_10000002']));
    expect(node('D_10000002')?.children).toBeDefined();
  });

  it('fetch a user once for all who ask', async () => {
    await Promise.all([store.dispatch(loadUserInfo('demo')), store.dispatch(loadUserInfo('demo'))]);
    expect(asked()).toEqual(['GetUser demo']);
    expect(UserInfoSelectors.userInfo(state(), 'demo')).toMatchObject({ userName: '陈志远' });
  });
});

test.each([
  ['nothing', undefined, {}, true],
  ['an empty list, with a default', [], { default: false }, false],
  ['one that is held', '/a', {}, true],
  ['two, of which one is held', ['/a', '/b'], {}, false],
  ['one of two', ['/b', '/a'], { multipleStrategy: 'some' as const }, true],
  [
    'what a function makes of them',
    ['/b', '/a', '/b'],
    { multipleStrategy: (held: ReadonlyMap<string, boolean>) => [...held].join() },
    '/b,false,/a,true',
  ],
])('a permission check for %s', (_, required, options, answer) => {
  store.dispatch(signedIn('a'));
  expect(checkPermission<unknown>(state(), required, options)).toBe(answer);
  store.dispatch(AuthActions.loggedOut());
  if (required?.length) expect(checkPermission<unknown>(state(), required, options)).toBe(false);
});

describe('the tree of the new screens', () => {
  let client: QueryClient;
  const root = async () => client.fetchQuery(queryOrg('1000'));
  beforeEach(() => {
    client = new QueryClient({ defaultOptions: { queries: { retry: false, gcTime: Infinity } } });
  });
  const orgRow = (orgNo: string, parentNo: string, orderNo = 1, orgType = '30'): SecurityOrg => ({
    type: 'org',
    orgNo,
    orgName: orgNo,
    parentNo,
    orderNo,
    orgType,
  });
  /** Organisations by the one above; "r" is the root. */
  const know = (tree: Record<string, string[]>) => {
    client.setQueryData(queryOrg('r').queryKey, orgRow('r', ''));
    for (const name of new Set([...Object.keys(tree), ...Object.values(tree).flat()])) {
      client.setQueryData(
        queryOrgsOfOrg(name).queryKey,
        (tree[name] ?? []).map(child => orgRow(child, name)),
      );
    }
  };

  it.each([
    ['below before beside', 'bfs', undefined, 'a1'],
    ['level by level', undefined, undefined, 'b'],
    ['not below what the filter rejects', 'bfs', 'a', 'b'],
  ])('finds an organisation %s', async (_, mode, rejected, found) => {
    know({ r: ['a', 'b'], a: ['a1'] });
    const wanted = ['a1', 'b'];
    const result = await findOrg(client, {
      rootOrgNo: 'r',
      mode,
      predicate: one => wanted.includes(one.orgNo),
      filter: one => one.orgNo !== rejected,
    });
    expect(result?.orgNo).toBe(found);
  });

  it('looks below every organisation, and ends where parents go round in a circle', async () => {
    know({ r: ['a', 'b'], a: [], b: ['b1'], b1: ['r', 'b1'] });
    const find = (orgNo: string, mode?: string) => findOrg(client, { rootOrgNo: 'r', mode, predicate: one => one.orgNo === orgNo });
    expect((await find('b1'))?.orgNo).toBe('b1');
    expect([await find('none'), await find('none', 'bfs')]).toEqual([undefined, undefined]);
  });

  it('loads what a node opens, and shows it again from the cache', async () => {
    const top = await root();
    let table = initializeFlatTableFromCache(client, top);
    const closed = buildTreeNode(table, 'org_1000', {});
    expect(closed).toMatchObject({ label: top.orgName, hasChildren: true, children: undefined });

    const open = async (key: string) => {
      const children = await fetchChildren(client, table.get(key)!.data);
      table = withChildren(table, key, children);
    };
    await open('org_1000');
    await open('dept_10000002');
    await open('dept_1000000201');
    const labels = (mode: 'org' | 'dept' | 'user') => buildTreeNode(table, 'org_1000', { mode })?.children?.map(({ label }) => label);
    expect(labels('org')).toHaveLength(6);
    expect(labels('dept')).toHaveLength(12);
    const leader = table.get('user_demo')!;
    expect(getAncestors(table, leader).map(getNodeKey)).toEqual(['org_1000', 'dept_10000002', 'dept_1000000201']);
    const withoutUsers = buildTreeNode(table, 'org_1000', { mode: 'dept', filter: record => getNodeKey(record) !== 'dept_10000003' });
    expect(withoutUsers?.children?.map(({ id }) => id)).not.toContain('dept_10000003');
    expect(withoutUsers?.children?.find(({ id }) => id === 'dept_10000002')?.children?.[0]).toMatchObject({ hasChildren: false });

    backEnd.sent.length = 0;
    expect(buildTreeNode(initializeFlatTableFromCache(client, top), 'org_1000', {})).toEqual(buildTreeNode(table, 'org_1000', {}));
    expect(backEnd.sent).toEqual([]);
  });

  it('sorts by the given order, hangs a team below its department alone, and lets no node hold itself', async () => {
    client.setQueryData(queryOrgsOfOrg('r').queryKey, [orgRow('x', 'r', 3), orgRow('y', 'r', 1), orgRow('r', 'r', 2)]);
    const row = (deptNo: string, parentNo: string): SecurityRecord => ({
      type: 'dept',
      deptNo,
      deptName: deptNo,
      parentNo,
      orgNo: 'r',
      deptAbbr: '',
      deptType: '01',
      orderNo: 1,
    });
    client.setQueryData(queryDeptsOfOrg('r').queryKey, [row('d', 'r'), row('team', 'd')] as never);
    const top = orgRow('r', '');
    const stale = { ...client.getDefaultOptions().queries, staleTime: Infinity };
    client.setDefaultOptions({ queries: stale });
    const table = withChildren(new Map([['org_r', { key: 'org_r', data: top }]]), 'org_r', await fetchChildren(client, top));
    expect(buildTreeNode(table, 'org_r', {})?.children?.map(({ id }) => id)).toEqual(['org_y', 'org_x', 'dept_d']);
  });
});

test('the organisations picked last come first, each once', () => {
  const nodes = ['1', '2', '1'].map((orgNo, at) => ({ ...org, orgNo, at }) as unknown as OrganizationNode);
  nodes.forEach(picked => store.dispatch(putActiveOrg(picked)));
  expect(OrgActiveSelector.history(state())).toEqual([nodes[2], nodes[1]]);
  expect(OrgActiveSelector.current(state())).toBe(nodes[2]);
});
