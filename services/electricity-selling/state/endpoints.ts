import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Id } from '~/core/api/replyParts';
import { result } from '~/core/api/takes';

import { sellingQuery } from '../sellingCall';

const ListedNode = z.object({
  id: Id,
  type: z.string(),
  name: z.string().nullish(),
  areaList: z.array(Id.nullish()).nullish(),
  get sub() {
    return z.array(ListedNode).nullish();
  },
});
export type ListedNode = z.infer<typeof ListedNode>;

export const getOrgStructure = sellingQuery('QueryOrgStructureData', z.array(ListedNode));

const Region = z.looseObject({
  id: Id,
  code: Id,
  name: z.string().catch(''),
  level: z.coerce.number(),
  parent_id: Id.nullish(),
});
export type Region = z.infer<typeof Region>;

export const listRegions = endpoint<{ level: number }, Region[]>({
  name: 'sellingRegions',
  via: 'olderService',
  path: 'rest-service/charge/queryCityByLevel',
  take: result(1, z.array(Region)),
});

const ListedProfile = z.object({ userAuthorizedStatus: Id.nullish(), companyAuthorizedStatus: Id.nullish(), type: Id.nullish() });
export type ListedProfile = z.infer<typeof ListedProfile>;

export const getUserInfo = sellingQuery('QueryUserInfo', ListedProfile);

const Salesman = z.looseObject({ userNo: Id.transform(String), userName: z.string().catch('') });
export type Salesman = z.infer<typeof Salesman>;

export const listSalesmen = sellingQuery('QueryEpowerSaleYwfzrList', z.array(Salesman));
