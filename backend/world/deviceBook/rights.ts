import { wayTo, type Equipment } from '../equipment';
import type { User } from '../organisations';

const readers = new Set(['demomfa', 'demofew', 'democustomer']);

/** What a user may do with a device of their organisation. */
export function rightsAt(user: User, device: Equipment) {
  // The grid company keeps the fault indicators; the grid and the energy models have books of their own.
  const read = device.className !== 'FaultIndicator';
  const modify = read && !readers.has(user.userNo) && wayTo(device.id)[0]?.className === 'FactoryStation';
  return { read, modify, remove: modify && !device.root };
}
