import { queryOptions } from '@tanstack/react-query';
import { z } from 'zod';

import { call } from '~/core/api/call';
import { endpoint } from '~/core/api/endpoint';
import { plain } from '~/core/api/takes';

export const getToken = endpoint({
  name: 'nlsToken',
  via: 'service',
  path: 'mobile-openservice/nls/getToken',
  send: () => ({}),
  /** The time is in milliseconds. */
  take: plain(z.object({ token: z.string(), expireTime: z.number() })),
});

/** The access token of the speech service, good until it expires. */
export const queryNLSToken = () =>
  queryOptions({
    queryKey: ['nlsToken'],
    queryFn: () => call(getToken),
    staleTime: ({ state: { data, dataUpdatedAt } }) => (data ? data.expireTime - dataUpdatedAt : 0),
  });
