import { BusinessRequest } from '~/core/api/legacy/BusinessRequest';
import { MODULE } from '~/core/api/legacy/codes';
import { AuthSelector } from '~/core/login/auth';

import type { RootState } from '../AppStore';

export type Id = string | number;
export type ById<Item> = Record<Id, Item>;

/** The records of a reply; whatever else it holds is left out. */
export const recordsIn = <Item>(reply: unknown) =>
  (Array.isArray(reply) ? reply.filter(record => record && typeof record === 'object') : []) as Item[];

const askArchive = (method: string, param: object = {}) => BusinessRequest.setupJson(MODULE.RESOURCE, method, param);

/** Loads records of the archive and tells the slice no more than what came. */
export const fetchRecords = (type: string, method: string, param?: object) =>
  askArchive(method, param).result(reply => ({ type, records: [reply].flat() }));

/** Loads a part of the archive, unless the request state at this path of the slice says that the same load runs. */
export const loadPart = (base: { type: string; [key: string]: unknown }, method: string, param?: object, loadPath?: string) =>
  askArchive(method, param)
    .ignore(loadPath && `resource.${loadPath}.isRequesting`)
    .general(base);

/** The number of the signed-in user's organisation. */
export const ownOrgNo = (state: RootState) => (AuthSelector.isLogged(state) ? AuthSelector.user(state)?.subBuroNo : undefined);
