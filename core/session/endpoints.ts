import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { businessCall } from '~/core/api/legacyCall';
import { entity, list, plain, simple } from '~/core/api/takes';
import { PermissionPage, UserRecord, type LegacyOrgTreeNode } from '~/core/login/records';

export const SECURITY = 'security-microservice-business/security';

export const SessionRecord = z.object({
  userId: z.string(),
  userNo: z.string(),
  orgNo: z.string(),
  buroNo: z.string(),
  deptNo: z.string(),
  manageScope: z.string().nullish(),
  /** In milliseconds since the epoch. */
  expiration: z.number(),
});
export type SessionData = z.infer<typeof SessionRecord>;

/** Refused when the session cookies stand for nobody. */
export const extractSession = endpoint({
  name: 'session',
  via: 'micro',
  path: `${SECURITY}/service-token/extract`,
  send: () => ({}),
  background: true,
  take: entity(SessionRecord),
});

export const askIsMfaEnabled = endpoint({
  name: 'is-user-mfa-enabled',
  via: 'micro',
  path: `${SECURITY}/user/simple/ismfa`,
  send: (userNo: string) => ({ query: { userNo: userNo.toUpperCase() } }),
  take: entity(z.boolean()),
});

export const getUser = endpoint({
  name: 'signed-in-user',
  via: 'micro',
  path: `${SECURITY}/user/simple/no`,
  send: (userNo: string) => ({ query: { userNo } }),
  take: entity(UserRecord),
});

export const getAuthPermissionInfo = endpoint({
  name: 'permission-pages',
  via: 'olderMicro',
  path: `${SECURITY}/user/authority/page/list/app`,
  send: (userId: string) => ({ body: new URLSearchParams({ userId }).toString() }),
  take: list(PermissionPage),
});

const AuthorityInfo = z.object({ name: z.string() });
export type AuthorityInfo = z.infer<typeof AuthorityInfo>;

/** The same list, as the new screens ask for it. */
export const getAuthorityInfo = endpoint({
  name: 'authority-info',
  via: 'micro',
  path: `${SECURITY}/user/authority/page/list/app`,
  send: (userId: string) => ({ query: { userId } }),
  take: list(AuthorityInfo),
});

/** The tree below the user's organisation. */
export const getUserOrg = endpoint({
  name: 'user-org',
  via: 'legacy',
  send: () => businessCall({ module: 'RESOURCE', method: 'getOrg' }),
  take: plain(z.custom<LegacyOrgTreeNode>(value => typeof value === 'object' && value !== null)),
});

/** Makes the server read the user's rights anew. */
export const clearUserCache = endpoint({
  name: 'clear-user-cache',
  via: 'olderMicro',
  path: 'user/cache',
  send: (userId: string) => ({ query: { userId }, json: { standard: true } }),
  take: plain(z.unknown()),
});

export const disableAccount = endpoint({
  name: 'disable-account',
  via: 'olderMicro',
  path: `${SECURITY}/user/disabled`,
  send: (logonToken: string) => ({ query: { logonToken } }),
  writes: true,
  take: simple(),
});
