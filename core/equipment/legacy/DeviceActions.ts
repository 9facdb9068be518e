import type { FetchQueryOptions, QueryKey } from '@tanstack/react-query';

import { call, queryOf } from '~/core/api/call';
import type { Id } from '~/core/api/replyParts';
import { asNoticeError } from '~/core/errors/errorWording';
import { queryClient } from '~/core/query/queryClient';
import type { AppDispatch, RootState } from '~/core/store/AppStore';
import { asyncThunkActionCreator } from '~/core/store/asyncTracking';
import { ownOrgNo } from '~/core/store/resource/archive';

import { DefaultTreeviewName } from '../deviceNode';
import { getBays, getDevTreeNodes, getFactoryInfo, type BayFilter } from './endpoints';
import { findNodePath, findRootBay, type RootBayFilter } from './selectors';
import { baysLoaded, factoriesLoaded, nodesLoaded } from './slice';

type GetState = () => RootState;

/** Whoever asks while the same call runs gets its answer too. */
const join = <Payload, Key extends QueryKey>(query: FetchQueryOptions<Payload, Error, Payload, Key>) =>
  queryClient.fetchQuery({ ...query, gcTime: 0 });

const tracked = (name: string) => ({ name: `device/${name}`, skipWhenPending: false });

interface TreeTarget {
  treeViewName: string;
  /** The key of the node whose children are wanted. */
  parentId?: string;
  /** The device that the way is wanted to. */
  target?: { deviceId: Id };
}

function describeParent({ device }: RootState, treeViewName: string, key: string) {
  const node = device.tree[treeViewName]?.table[key];
  if (!node) throw asNoticeError(new Error(`Cant find node ${key} in treeview ${treeViewName}`), '没有找到该设备');
  const { isLeaf: leaf, viewId: treeviewNodeId, deviceId: entityId, type, className } = node;
  return { id: '1', name: '1', expended: true, leaf, treeviewNodeId, entityId, type, className };
}

/** Without a parent or a target it loads the top level of the user's organisation. */
const loadTree = asyncThunkActionCreator(
  ({ treeViewName, parentId, target }: TreeTarget) =>
    async (dispatch, getState) => {
      if (target) {
        const nodes = await join(queryOf(getDevTreeNodes, { treeViewName, targetDevId: target.deviceId }));
        if (!nodes.length) throw asNoticeError(new Error(`cant forward target device (${target.deviceId})`), '没有找到该设备');
        dispatch(nodesLoaded({ treeViewName }, nodes));
      } else if (parentId) {
        const parentNode = describeParent(getState(), treeViewName, parentId);
        dispatch(nodesLoaded({ treeViewName, parentId }, await join(queryOf(getDevTreeNodes, { treeViewName, parentNode }))));
      } else {
        const orgNo = ownOrgNo(getState());
        if (!orgNo) throw asNoticeError('用户未登录');
        dispatch(nodesLoaded({ treeViewName, orgNo }, await join(queryOf(getDevTreeNodes, { treeViewName }))));
      }
    },
  tracked('tree'),
);

const loadBay = asyncThunkActionCreator(
  (filter: BayFilter) => async dispatch => dispatch(baysLoaded(await call(getBays, filter))).payload,
  tracked('bay'),
);

interface StationFilter {
  id?: Id;
  orgNo?: string;
}

const loadFactoryStation = asyncThunkActionCreator(
  ({ id, orgNo }: StationFilter) =>
    async dispatch =>
      id || orgNo ? dispatch(factoriesLoaded(await join(queryOf(getFactoryInfo, { factoryId: id, subburoNo: orgNo })))).payload : [],
  tracked('factory'),
);

/** Without `from` and `orgNo`: the first root bay that the server lets the user see. `lazy` looks into the store alone. */
export const getRootBay =
  ({ from, orgNo, lazy }: RootBayFilter & { lazy?: boolean } = {}) =>
  async (dispatch: AppDispatch, getState: GetState) => {
    const known = from || orgNo ? findRootBay(getState(), { from, orgNo }) : undefined;
    return known || lazy ? known : (await dispatch(loadBay({ from, orgNo, root: true })))?.[0];
  };

interface PathOptions {
  treeViewName?: string;
  /** Looks into the store alone. */
  lazy?: boolean;
  /** Only a way that starts at the top level of the user's organisation counts. */
  strict?: boolean;
}

/** The nodes from the top down to the device. */
export const getDeviceTreeNodePath =
  (deviceId: Id, { treeViewName = DefaultTreeviewName, lazy, strict }: PathOptions = {}) =>
  async (dispatch: AppDispatch, getState: GetState) => {
    const find = () => findNodePath(getState(), treeViewName, deviceId, strict);
    if (!find() && !lazy) await dispatch(loadTree({ treeViewName, target: { deviceId } }));
    return find();
  };

/** Each gives a promise when it is dispatched, and shows no failure. A `get…` loads only what the store lacks. */
export const DeviceActions = {
  loadTree,
  loadBay,
  loadFactoryStation,
  getFactoryStation:
    ({ id, orgNo }: StationFilter) =>
    async (dispatch: AppDispatch, getState: GetState) => {
      const { factory } = getState().device;
      const known = id ? factory[id] : Object.values(factory).find(({ subburo }) => orgNo && subburo === orgNo);
      return known ?? (await dispatch(loadFactoryStation({ id, orgNo })))?.[0];
    },
  /** Null unless it is told whose bay is meant. */
  getRootBay:
    ({ from, orgNo }: RootBayFilter) =>
    async (dispatch: AppDispatch) =>
      from || orgNo ? dispatch(getRootBay({ from, orgNo })) : null,
};
