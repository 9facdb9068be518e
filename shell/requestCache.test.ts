import { queryClient } from '~/core/query/queryClient';

import { emptyRequestCache, fetcher } from './requestCache';

const fetching = jest.spyOn(globalThis, 'fetch');

afterAll(() => queryClient.clear());

test('web addresses give their JSON, or an error that carries the reply', async () => {
  fetching.mockResolvedValueOnce(Response.json({ rows: 2 }));
  expect(await fetcher('https://example.invalid/list')).toEqual({ rows: 2 });
  const refusal = new Response('', { status: 404 });
  fetching.mockResolvedValueOnce(refusal);
  await expect(fetcher('https://example.invalid/list')).rejects.toMatchObject({
    message: 'Fetch response error with status 404',
    res: refusal,
  });
});

test.each(['ftp://example.invalid/list?token=1', 'list'])('%s is no request', async url => {
  await expect(fetcher(url)).rejects.toThrow(`Unsupport fetch url of '${url.split('?')[0]}'`);
});

test('the replies of the former user go, whatever else is cached stays', () => {
  queryClient.setQueryData(['request', 'api:/list'], 1);
  queryClient.setQueryData(['session'], null);
  emptyRequestCache();
  expect(
    queryClient
      .getQueryCache()
      .getAll()
      .map(({ queryKey }) => queryKey),
  ).toEqual([['session']]);
});
