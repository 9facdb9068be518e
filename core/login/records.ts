import { z } from 'zod';

export const UserRecord = z.object({
  userId: z.string(),
  userNo: z.string(),
  userName: z.string(),
  /** "01" valid, "02" expired, "03" deleted, "04" locked. */
  userState: z.string(),
  orgNo: z.string(),
  orgName: z.string(),
  deptNo: z.string(),
  deptName: z.string(),
  mobile: z.string().nullish(),
  email: z.string().nullish(),
  locked: z.boolean(),
  buroNo: z.string(),
  buroName: z.string(),
});
export type UserRecord = z.infer<typeof UserRecord>;

const text = z.string().catch('');

/** What a user may open; `name` is the path of a page of the provider's web platform. */
export const PermissionPage = z.object({ name: z.string(), title: text, info: text });
export type PermissionPage = z.infer<typeof PermissionPage>;

export interface LegacyOrgTreeNode {
  orgNo: string;
  orgName: string;
  /** "03" provider, "04" consumer, "30" branch. */
  orgType: string;
  childList?: LegacyOrgTreeNode[] | null;
  [field: string]: unknown;
}
