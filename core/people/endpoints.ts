import { endpoint, type Take } from '~/core/api/endpoint';
import { entity, list } from '~/core/api/takes';
import { SECURITY } from '~/core/session/endpoints';

import { PrincipalOrg, SecurityDept, SecurityOrg, SecurityUser } from './records';

/** A call of the new screens that takes one number. */
const ask = <Payload>(path: string, argument: string, take: Take<Payload>) =>
  endpoint({ name: path, via: 'micro', path, send: (no: string) => ({ query: { [argument]: no } }), take });

export const getOrg = ask(`${SECURITY}/organization/org/get`, 'orgNo', entity(SecurityOrg));
export const getOrgsOfOrg = ask(`${SECURITY}/organization/org/child/list`, 'orgNo', list(SecurityOrg));
export const getDeptsOfOrg = ask(`${SECURITY}/organization/dept/list/org`, 'orgNo', list(SecurityDept));
export const getDept = ask(`${SECURITY}/organization/dept/get`, 'deptNo', entity(SecurityDept));
export const getDeptsOfDept = ask(`${SECURITY}/organization/dept/child/list`, 'deptNo', list(SecurityDept));
export const getUsersOfDept = ask(`${SECURITY}/user/simple/list/dept`, 'deptNo', list(SecurityUser));
export const getUser = ask(`${SECURITY}/user/simple/no`, 'userNo', entity(SecurityUser));
/** The organisations that the user may work for in an area of the app. */
export const getPrincipalOrgs = ask('apply-common-microservice-business/apply/common/getGrantSubburoList', 'appCode', list(PrincipalOrg));
