import { queryOptions } from '@tanstack/react-query';

import { call } from '~/core/api/call';

import { askIsMfaEnabled, getAuthorityInfo, type AuthorityInfo } from './endpoints';

/** Whether signing in takes a one-time code. */
export const queryIsmfaEnabled = (userNo = '') =>
  queryOptions({
    queryKey: ['is-user-mfa-enabled', ...(userNo ? [userNo.toUpperCase()] : [])],
    queryFn: ({ signal }) => (userNo ? call(askIsMfaEnabled, userNo, { signal }) : false),
    staleTime: 5 * 60_000,
  });

const byName = (infos: AuthorityInfo[]) => new Map(infos.map(info => [info.name, info]));

/** What the new screens let a user open, by the path of its page on the provider's web platform. */
export const queryAuthorityInfo = (userId: string) =>
  queryOptions({
    queryKey: ['authority-info', userId],
    queryFn: ({ signal }) => call(getAuthorityInfo, userId, { signal }),
    select: byName,
  });
