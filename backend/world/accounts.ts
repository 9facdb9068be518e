import { demoTable } from './demoTable';
import { NEW_BRANCH, SALES_BRANCH, orgs, type User } from './organisations';
import { permissions, type Permission } from './permissions';

/** What each text message with a code, and each code generator, says here. */
export const CODE = '123456';

export const DEMO_PASSWORD = 'demo1234';
/** Passwords changed since the start, by user id. */
const passwords = demoTable(() => new Map<string, string>());

export const hasPassword = (user: User, password: string) => (passwords().get(user.userId) ?? DEMO_PASSWORD) === password;
export const setPassword = (user: User, password: string) => passwords().set(user.userId, password);

export const needsCode = (user: User) => user.userNo === 'demomfa';

/** Everybody else may open everything. */
const limited: Record<string, readonly string[]> = {
  demofew: [],
  // Three services with the group they are listed in, and one dashboard.
  demolimited: [
    '/app/pdyw.htm',
    '/operational/pdjk/monitoringHome.htm',
    '/alarmQuery/APPHistoryAlarm.htm',
    '/easycamera/monitorPage.html',
    'app/gfyy/gfgl.htm',
  ],
};

export function permissionsOf(user: User): readonly Permission[] {
  const only = limited[user.userNo];
  return only ? permissions.filter(({ name }) => only.includes(name)) : permissions;
}

/** Switches between the two generations of screens, by organisation. */
const features: Record<string, string[]> = { [NEW_BRANCH]: ['DNP', 'ALARM'], [SALES_BRANCH]: ['ALARM'] };

export const featuresOf = ({ orgNo, buroNo }: User) => ({
  orgFeatures: features[orgNo] ?? [],
  pOrgFeatures: features[orgs.get(orgNo)?.parentNo ?? ''] ?? null,
  topOrgFeatures: features[buroNo] ?? null,
});
