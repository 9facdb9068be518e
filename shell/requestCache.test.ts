import { queryClient } from '~/core/query/queryClient';

import { emptyRequestCache } from './requestCache';

afterAll(() => queryClient.clear());

test('the replies of the former user go, whatever else is cached stays', () => {
  queryClient.setQueryData(['request', 'list'], 1);
  queryClient.setQueryData(['session'], null);
  emptyRequestCache();
  expect(
    queryClient
      .getQueryCache()
      .getAll()
      .map(({ queryKey }) => queryKey),
  ).toEqual([['session']]);
});
