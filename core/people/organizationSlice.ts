import { createAction, createReducer, type Draft } from '@reduxjs/toolkit';

import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { byId } from '~/core/tools/byId';

import type { OrganizationLetter } from './kinds';
import { formatOrganizationNode, getOrganizationKey, isUser, type OrganizationNode } from './organizationKey';
import type { DeptInfo, OrganizationRecord, OrgInfo, UserInfo } from './records';

type Nodes = Record<string, OrganizationNode | undefined>;

interface OrganizationState {
  table: Nodes;
  /** The children of nodes whose own records have not arrived yet. */
  incompleteTable: Record<string, { key: string; children: readonly string[] } | undefined>;
  userId2No: Record<string, string | undefined>;
  /** By user id: pictures just chosen on this phone. */
  userLocalAvatars: Record<string, string | undefined>;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    _organization: OrganizationState;
  }
}

export const OrganizationActions = {
  user: createAction<UserInfo>('LOAD_USER'),
  org: createAction<OrgInfo>('LOAD_ORG'),
  dept: createAction<DeptInfo>('LOAD_DEPT'),
  /** With the key of a node, the records are all that is right below it. */
  nodes: createAction('LOAD_ORGANIZATION', (payload: readonly OrganizationRecord[], parentKey?: string) => ({
    payload,
    meta: { parentKey },
  })),
};

export const putOrganization = (records: readonly OrganizationRecord[]) => OrganizationActions.nodes(records);

export const setUserLocalAvatar = createAction('SET_USER_LOCAL_AVATAR', (userId: string, path: string) => ({ payload: { userId, path } }));

const initialState: OrganizationState = { table: byId(), incompleteTable: byId(), userId2No: byId(), userLocalAvatars: byId() };

function store(state: Draft<OrganizationState>, record: OrganizationRecord, type?: OrganizationLetter, parent?: string) {
  const node = { ...formatOrganizationNode(record, type), ...(parent && { parent }) };
  if (node.type === 'U' && isUser(node)) state.userId2No[node.userId] = node.userNo;
  // What the new record does not tell, such as its children, stays known.
  state.table[node.key] = { ...(state.table[node.key] ?? state.incompleteTable[node.key]), ...node } as Draft<OrganizationNode>;
  delete state.incompleteTable[node.key];
}

const reducer = createReducer(initialState, builder =>
  builder
    .addCase(OrganizationActions.user, (state, { payload }) => store(state, payload, 'U'))
    .addCase(OrganizationActions.org, (state, { payload }) => store(state, payload, 'O'))
    .addCase(OrganizationActions.dept, (state, { payload }) => store(state, payload, 'D'))
    .addCase(OrganizationActions.nodes, (state, { payload, meta: { parentKey } }) => {
      // A node that names itself as its parent is not its own child.
      const records = parentKey ? payload.filter(record => getOrganizationKey(record) !== parentKey) : payload;
      if (parentKey) {
        const children = records.map(record => getOrganizationKey(record));
        const parent = state.table[parentKey] ?? (state.incompleteTable[parentKey] ??= { key: parentKey, children });
        parent.children = children;
      }
      records.forEach(record => store(state, record, undefined, parentKey));
    })
    .addCase(setUserLocalAvatar, (state, { payload: { userId, path } }) => {
      state.userLocalAvatars[userId] = path;
    }),
);

/** Everybody and everything of the organisation that was loaded since the start. */
export const organizationModule: ReduxModule = { namespace: '_organization', reducer, ofUser: true };

type State = Pick<RootState, '_organization'>;

const nodeOf =
  (type: OrganizationLetter) =>
  ({ _organization: { table } }: State, source: string | object) =>
    table[getOrganizationKey(source, type)];

export const OrganizationSelector = {
  root: ({ _organization }: State) => _organization,
  table: ({ _organization }: State) => _organization.table,
  node: ({ _organization }: State, key: string) => _organization.table[key],
  org: nodeOf('O'),
  dept: nodeOf('D'),
  user: nodeOf('U'),
  userOfNo: nodeOf('U'),
  userOfId({ _organization: { table, userId2No } }: State, userId: string) {
    const userNo = userId2No[userId];
    return userNo === undefined ? undefined : table[getOrganizationKey(userNo, 'U')];
  },
  userLocalAvatarOfId: ({ _organization }: State, userId: string) => _organization.userLocalAvatars[userId],
  /** The node is unknown, or what is below it. */
  isNodeLacking({ _organization: { table } }: State, key: string) {
    const node = table[key];
    return !node || (node.type !== 'U' && !node.children);
  },
};
