import { fetcher } from './requestUrl';

const fetching = jest.spyOn(globalThis, 'fetch');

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
