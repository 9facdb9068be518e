import type { ListedProfile, Salesman } from './endpoints';

const CERTIFICATIONS = [
  { code: '10', state: 'none', label: '未认证' },
  { code: '20', state: 'grant', label: '已认证' },
  { code: '30', state: 'pending', label: '认证中' },
  { code: '40', state: 'denied', label: '认证不通过' },
] as const;

type Certification = (typeof CERTIFICATIONS)[number]['state'];

/** A "user" is a customer. */
export type SellingRole = 'staff' | 'salesman' | 'user';

const ROLES: Record<string, SellingRole> = { 10: 'staff', 20: 'salesman', 30: 'user' };

export interface SellingProfile {
  userAuthorize?: Certification;
  userAuthorizeDesc?: string;
  companyAuthorize?: Certification;
  companyAuthorizeDesc?: string;
  type?: SellingRole;
  loaded?: boolean;
  /** Loaded on demand, and dropped with every new profile. */
  sales?: Salesman[];
}

const certificationOf = (sent: unknown) => CERTIFICATIONS.find(({ code }) => code === String(sent));

export function readProfile({ userAuthorizedStatus, companyAuthorizedStatus, type }: ListedProfile): SellingProfile {
  const [user, company] = [userAuthorizedStatus, companyAuthorizedStatus].map(certificationOf);
  return {
    userAuthorize: user?.state,
    userAuthorizeDesc: user?.label,
    companyAuthorize: company?.state,
    companyAuthorizeDesc: company?.label,
    type: ROLES[Number(type)] ?? 'staff',
    loaded: true,
  };
}
