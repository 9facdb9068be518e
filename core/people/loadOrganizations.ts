import { call, queryOf } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { currentLogin } from '~/core/login/loginToken';
import { queryClient } from '~/core/query/queryClient';
import type { AppDispatch } from '~/core/store/AppStore';
import { asyncThunkActionCreator } from '~/core/store/asyncTracking';

import { kindOf, kinds } from './kinds';
import { getDept, getOrg, getUserById, getUserByNo } from './legacyEndpoints';
import { parseOrganizationKey } from './organizationKey';
import { OrganizationActions, OrganizationSelector, putOrganization } from './organizationSlice';

/** Whoever asks for the same at the same time shares one request. */
const ask = <Payload>(row: Endpoint<string, Payload>, no: string) =>
  queryClient.fetchQuery({ queryKey: [...queryOf(row, no).queryKey, currentLogin()], queryFn: () => call(row, no), gcTime: 0 });

/** A user by number, or by id where only that is known. */
export async function getUser(user: string | { userNo?: string; userId?: string }) {
  const { userNo, userId } = typeof user === 'string' ? { userNo: user } : user;
  if (userNo) return ask(getUserByNo, userNo);
  if (userId) return ask(getUserById, userId);
  throw new Error('none userNo nor userId specified');
}

// A failure stays in the store, where `error` finds it.
const options = (name: string) => ({ name, swallowAsyncError: true });

export const loadUser = asyncThunkActionCreator(
  (user: Parameters<typeof getUser>[0]) => async dispatch => void dispatch(OrganizationActions.user(await getUser(user))),
  options('loadUser'),
);
export const loadOrg = asyncThunkActionCreator(
  (orgNo: string) => async dispatch => void dispatch(OrganizationActions.org(await ask(getOrg, orgNo))),
  options('loadOrg'),
);
export const loadDept = asyncThunkActionCreator(
  (deptNo: string) => async dispatch => void dispatch(OrganizationActions.dept(await ask(getDept, deptNo))),
  options('loadDept'),
);

/** The load of one record, by the letter of its kind. */
export const recordLoads = { O: loadOrg, D: loadDept, U: loadUser };

async function loadBelow(dispatch: AppDispatch, key: string) {
  const [letter, no] = parseOrganizationKey(key);
  const { below } = kindOf(letter) ?? kinds.org;
  if (!below.length) return;
  const lists = await Promise.all(below.map(row => ask(row, no)));
  dispatch(OrganizationActions.nodes(lists.flat(), key));
}

/** Loads what is right below an organisation or a department. */
export const loadOrganization = asyncThunkActionCreator(
  (key: string) => dispatch => (key.startsWith('U') ? undefined : loadBelow(dispatch, key)),
  options('loadOrganization'),
);

async function loadTopmost(dispatch: AppDispatch, key: string) {
  const [letter, no] = parseOrganizationKey(key);
  const kind = kindOf(letter);
  if (!kind) throw new Error(`Invalid organization key of ${key}`);
  dispatch(putOrganization([await ask(kind.get, no)]));
}

/** Loads whatever is missing of a chain of nodes, the topmost first, so that the tree reaches what is below it. */
export const loadOrganizationSeniors = asyncThunkActionCreator(
  (keys: readonly string[]) => (dispatch, getState) => {
    const lacking = keys.filter(key => OrganizationSelector.isNodeLacking(getState(), key));
    const [topmost] = keys;
    if (!lacking.length || !topmost) return undefined;
    const loads = lacking.map(key => loadBelow(dispatch, key));
    // No other load of the chain brings it.
    if (!OrganizationSelector.node(getState(), topmost)) loads.push(loadTopmost(dispatch, topmost));
    return allOf(loads);
  },
  { ...options('loadOrganizationSeniors'), getAsyncKey: keys => `loadOrganizationSeniors_${keys[0]}2${keys.at(-1)}` },
);

/** Waits for all of them, also when one fails. */
async function allOf(loads: Promise<void>[]) {
  await Promise.allSettled(loads);
  await Promise.all(loads);
}
