import { fetchFile, storeFile, viewFile } from '~/core/device/viewedFiles';
import { LoginOverError } from '~/core/errors/errors';
import { setLoginToken } from '~/core/login/loginToken';

import { fetchToPreview, fetchToTemp, previewDocumentOf } from './fetchToPreview';

jest.mock('~/core/device/viewedFiles', () => ({
  fetchFile: jest.fn(),
  storeFile: jest.fn(async (_, name) => `cache/${name}`),
  viewFile: jest.fn(() => Promise.reject(new Error('No viewer'))),
}));

function answer(headers: Record<string, string>, status = 200, json?: object) {
  jest.clearAllMocks();
  jest.mocked(fetchFile).mockResolvedValue({
    ok: status === 200,
    status,
    statusText: 'Gone',
    headers: new Headers(headers),
    body: null,
    json: async () => json,
  });
}

test.each([
  ['attachment; filename="a b.pdf"', 'https://x.cn/c.doc', 'a b.pdf'],
  ['attachment; filename="../../shared_prefs/a\tb.xml"', 'https://x.cn/export', 'ab.xml'],
  ['attachment; filename=".."', 'https://x.cn/%E7%A5%A8.doc?v=1.2', '票.doc'],
  ['attachment; filename=', 'https://x.cn/..%2F..%2Fa.db', 'a.db'],
  ['', 'https://x.cn/100%.doc', '100%.doc'],
  ['', 'https://x.cn/v1.2/export', '_.pdf'],
  ['', 'https://x.cn', '_.pdf'],
])('with the header %j, %s is stored as %s', async (disposition, url, name) => {
  answer({ 'content-disposition': disposition, 'content-type': 'application/pdf; charset=utf-8' });
  expect(await fetchToTemp(url)).toMatchObject({ path: `cache/${name}`, mime: 'application/pdf' });
});

test('a failed status stores nothing, and a missing viewer is no failure', async () => {
  answer({}, 410);
  await expect(fetchToPreview('https://x.cn/a')).rejects.toThrow('Fetch file error with status 410 Gone');
  expect(storeFile).not.toHaveBeenCalled();

  answer({});
  await fetchToPreview('https://x.cn/a', { extension: 'pdf' });
  expect(viewFile).toHaveBeenCalledWith('cache/_.pdf', '_.pdf', undefined);
});

test('a document that comes when its user has signed out is not opened for the next', async () => {
  setLoginToken('one');
  answer({});
  let arrive = () => {};
  jest.mocked(storeFile).mockReturnValueOnce(new Promise(resolve => (arrive = () => resolve('cache/_'))));
  const preview = fetchToPreview('https://x.cn/a');
  setLoginToken('next');
  await expect(preview).rejects.toThrow(LoginOverError);
  arrive();
  await new Promise(setImmediate);
  expect(viewFile).not.toHaveBeenCalled();
});

test('a refusal that comes with a good status is not opened as the document', async () => {
  answer({ 'content-type': 'application/json' }, 200, { code: 60000, type: 'ErrorData', data: { message: '报告不存在' } });
  await expect(previewDocumentOf('/export', 'a')).rejects.toThrow('报告不存在');
  expect(storeFile).not.toHaveBeenCalled();
});
