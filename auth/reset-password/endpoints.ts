/*
 * Builds the calls of a password reset from one factory, so that they share a path and a success
 * check and differ in `type`, arguments and `writes`.
 */
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { status } from '~/core/api/takes';

/** One address for every step; `type` tells them apart. The number 1 is success. */
const register = <Args extends object>(type: string, writes?: boolean) =>
  endpoint({
    name: ['reset-password', type],
    via: 'olderService',
    path: 'rest-service/newenergy/register',
    // `args` comes after `type`, so an argument of that name would replace the step's own.
    send: (args: Args) => ({ json: { type, ...args } }),
    writes,
    take: status(1, z.object({ msg: z.string().nullish() })),
  });

interface Phone {
  phone: string;
}

interface PhoneAndCode extends Phone {
  valcode?: string;
}

export const sendVerificationCode = register<Phone>('createchangepsdvalcode', true);
export const verifyVerificationCode = register<PhoneAndCode>('valValcode');
export const changePassword = register<PhoneAndCode & { password: string }>('changepsd', true);
