import { demoTable } from '../demoTable';
import type { User } from '../organisations';
import { roleOf } from './sales';

const [NONE, GRANTED, PENDING] = [10, 20, 30];

/** Of the person, or of the company. */
type Kind = 'user' | 'company';

const requests = demoTable(() => new Set<`${Kind} ${string}`>());

export const requestCertification = (kind: Kind, { userNo }: User) => void requests().add(`${kind} ${userNo}`);

/** The provider's own people need to prove nothing. */
export function certificationOf(kind: Kind, user: User): number {
  if (requests().has(`${kind} ${user.userNo}`)) return PENDING;
  return roleOf(user) === 'customer' ? NONE : GRANTED;
}
