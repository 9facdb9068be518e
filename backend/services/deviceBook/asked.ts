import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { rightsAt } from '../../world/deviceBook/rights';
import { deviceUnder } from '../../world/equipment';

const verbs = { read: '查看', modify: '修改', remove: '删除' };

/** The device that an argument names, if it is there and the user has this right to it. */
export function askedDevice({ user, number }: Pick<Call, 'user' | 'number'>, argument: string, right: keyof typeof verbs) {
  const device = deviceUnder(user.orgNo, number(argument)) ?? refuse('设备不存在或已被删除');
  return rightsAt(user, device)[right] ? device : refuse(`没有权限${verbs[right]}该设备`);
}

export const askedValues = ({ read }: Call) => read({ valueMap: z.record(z.string(), z.unknown()) }).valueMap;
