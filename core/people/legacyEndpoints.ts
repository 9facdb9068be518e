import { z, type ZodType } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { multipart } from '~/core/api/multipart';
import { Id, listOf, OptionalText } from '~/core/api/replyParts';
import { plain, simple, usableList } from '~/core/api/takes';
import { SECURITY } from '~/core/session/endpoints';

import { DeptInfo, OrgInfo, UserInfo, type OrganizationRecord } from './records';

/** A call of the service gateway that takes one number and answers with one field. */
const ask = <Payload>(method: string, argument: string, field: string, schema: ZodType<Payload>) =>
  endpoint({
    name: ['security', method],
    via: 'olderService',
    path: `security-openservice/security/${method}`,
    send: (no: string) => ({ json: { [argument]: no } }),
    take: plain(z.object({ [field]: schema }).transform(reply => reply[field] as Payload)),
  });

export const getOrg = ask('GetOrg', 'orgNo', 'orgInfo', OrgInfo);
export const getDept = ask('GetDept', 'deptNo', 'deptInfo', DeptInfo);
export const getUserByNo = ask('GetUser', 'userNo', 'userInfo', UserInfo);
export const getUserById = ask('GetUserById', 'userId', 'userInfo', UserInfo);
export const getOrgsByParent = ask('GetOrgsByParent', 'parentNo', 'orgInfos', listOf(OrgInfo));
/** Of an organisation, those right under it; of a department, those below. */
export const getDeptsByParent = ask('GetDeptsByParent', 'parentNo', 'deptInfos', listOf(DeptInfo));
export const getDeptsByOrg = ask('GetDeptsByOrg', 'orgNo', 'deptInfos', listOf(DeptInfo));
export const getUsersByOrg = ask('GetUsersByOrg', 'orgNo', 'userInfos', listOf(UserInfo));
export const getUsersByDept = ask('GetUsersByDept', 'deptNo', 'userInfos', listOf(UserInfo));

const seniors = {
  seniorIdPairs: listOf(z.object({ key: Id, value: OptionalText })).transform(pairs =>
    pairs.map(({ key, value }) => `${value === 'Dept' ? 'D' : 'O'}_${key}`),
  ),
};

/** A node found by its name. */
export type OrganizationSearchResult = OrganizationRecord & {
  /** The keys of those above it, the topmost first. */
  seniorKeys: string[];
};

const search = (path: string, record: ZodType<OrganizationRecord & { seniorIdPairs: string[] }>) =>
  endpoint({
    name: ['security', path],
    via: 'olderMicro',
    path: `${SECURITY}/${path}/list/keyword`,
    send: (keyword: string) => ({ body: new URLSearchParams({ keyword }).toString() }),
    take: usableList(record.transform(({ seniorIdPairs: seniorKeys, ...found }) => ({ ...found, seniorKeys }) as OrganizationSearchResult)),
  });

export const searchOrg = search('organization/org', OrgInfo.extend(seniors));
export const searchDept = search('organization/dept', DeptInfo.extend(seniors));
export const searchUser = search('user/simple', UserInfo.extend(seniors));

export const postUserAvatar = endpoint({
  name: 'user-avatar',
  via: 'olderMicro',
  path: `${SECURITY}/user/avatar/upload`,
  send: ({ userId, file }: { userId: string; file: Blob }) => ({ body: multipart({ userAvatarFile: file, userId }) }),
  writes: true,
  take: simple(),
});
