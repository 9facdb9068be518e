import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsNumber, AsText, Id, Label, listOf, OptionalText, rowsOf } from '~/core/api/replyParts';
import { result } from '~/core/api/takes';

import { sellingList, sellingQuery } from '../sellingCall';

export interface ListedNode {
  id: Id;
  type: string;
  name?: string | null;
  areaList?: (Id | null | undefined)[] | null;
  sub?: ListedNode[] | null;
}

const ListedNode: z.ZodType<ListedNode> = z.object({
  id: Id,
  type: AsText,
  name: OptionalText,
  areaList: z.array(Id.nullish()).nullish(),
  sub: z.lazy(() => rowsOf(ListedNode)).nullish(),
});

export const getOrgStructure = sellingList<void, ListedNode>('QueryOrgStructureData', ListedNode);

const Region = z.looseObject({
  id: Id,
  code: Id,
  name: Label,
  level: AsNumber,
  parent_id: Id.nullish(),
});
export type Region = z.infer<typeof Region>;

export const listRegions = endpoint<{ level: number }, Region[]>({
  name: 'sellingRegions',
  via: 'olderService',
  path: 'rest-service/charge/queryCityByLevel',
  take: result(1, listOf(Region)),
});

const ListedProfile = z.object({ userAuthorizedStatus: Id.nullish(), companyAuthorizedStatus: Id.nullish(), type: Id.nullish() });
export type ListedProfile = z.infer<typeof ListedProfile>;

export const getUserInfo = sellingQuery('QueryUserInfo', ListedProfile);

const Salesman = z.looseObject({ userNo: AsText, userName: Label, mobile: OptionalText });
export type Salesman = z.infer<typeof Salesman>;

export const listSalesmen = sellingList<void, Salesman>('QueryEpowerSaleYwfzrList', Salesman);
