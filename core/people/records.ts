import { z } from 'zod';

import { AsText, Label, OptionalText } from '~/core/api/replyParts';
import { UserRecord } from '~/core/login/records';

export const OrgType = { provider: '03', consumer: '04', branch: '30' } as const;
export const UserState = { valid: '01', expired: '02', deleted: '03', locked: '04' } as const;

// The legacy service's records, with whatever else it tells of each. By the field of its type, though it may be empty, a record is known.
export const OrgInfo = z.looseObject({ orgNo: AsText, orgName: Label, orgType: Label });
export const DeptInfo = z.looseObject({ deptNo: AsText, deptName: Label, deptType: Label });
export const UserInfo = z.looseObject({
  userId: AsText,
  userNo: AsText,
  userName: Label,
  userState: OptionalText,
  mobile: OptionalText,
});
export type OrgInfo = z.infer<typeof OrgInfo>;
export type DeptInfo = z.infer<typeof DeptInfo>;
export type UserInfo = z.infer<typeof UserInfo>;
export type OrganizationRecord = OrgInfo | DeptInfo | UserInfo;

// The records of the new screens, each tagged with its kind.
export const SecurityOrg = z
  .object({ orgNo: z.string(), orgName: z.string(), parentNo: z.string(), orgType: z.string(), orderNo: z.number() })
  .transform(org => ({ ...org, type: 'org' as const }));
export const SecurityDept = z
  .object({
    deptNo: z.string(),
    deptName: z.string(),
    orgNo: z.string(),
    deptAbbr: z.string(),
    deptType: z.string(),
    /** The department above, or the organisation right above. */
    parentNo: z.string(),
    orderNo: z.number(),
  })
  .transform(dept => ({ ...dept, type: 'dept' as const }));
export const SecurityUser = UserRecord.transform(user => ({ ...user, type: 'user' as const }));
export type SecurityOrg = z.infer<typeof SecurityOrg>;
export type SecurityDept = z.infer<typeof SecurityDept>;
export type SecurityUser = z.infer<typeof SecurityUser>;
export type SecurityRecord = SecurityOrg | SecurityDept | SecurityUser;

/** An organisation that lets others work for it. */
export const PrincipalOrg = z.object({
  orgNo: AsText,
  orgName: Label,
  orgType: Label,
  abbreviation: OptionalText,
});
export type PrincipalOrg = z.infer<typeof PrincipalOrg>;

/** A customer has departments, but no organisations below it. */
export const isLeafOrg = ({ orgType }: Pick<SecurityOrg, 'orgType'>) => orgType === OrgType.consumer;
