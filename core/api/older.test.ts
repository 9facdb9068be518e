import { getPrettyErrorMessage } from '~/core/errors/errorWording';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { MicroApi, MicroApiError, MicroService } from './older';
import { buildMicroApiUrl, buildMicroServiceUrl, uniformRequest } from './requestUrl';

const backEnd = startLocalBackEnd();
beforeEach(() => backEnd.signIn());

/** The last request, as the gateway saw it. */
const last = () => {
  const { line, headers, body } = backEnd.sent.at(-1)!;
  return { line, type: headers.get('content-type'), body };
};

const OTHER = 'other-microservice-business/list';
const envelope = { code: 200, type: 'ListData', data: { message: '', list: [1] } };

test.each<[what: string, reply: unknown, url: string, standard: boolean | undefined, expected: unknown]>([
  ['unwraps a security call', envelope, 'security-microservice-business/list', undefined, envelope.data],
  ['leaves it whole on demand', envelope, 'security-microservice-business/list', false, envelope],
  ['leaves another call whole', envelope, `/${OTHER}?a=1`, undefined, envelope],
  ['unwraps it on demand', envelope, OTHER, true, envelope.data],
  ['leaves a refusal to its caller', { ...envelope, code: 500 }, OTHER, undefined, { ...envelope, code: 500 }],
  ['wants a whole envelope', { ...envelope, data: { message: '' } }, OTHER, true, 'Expect standard micro-api reponse data, but not'],
  ['wants an envelope', '<html>', OTHER, true, 'Expect standard micro-api reponse data, but not'],
])('MicroApi %s', async (_what, reply, url, standard, expected) => {
  await backEnd.fail({ match: 'microservice-business/list', status: 200, reply });
  const answer = MicroApi(url, { standard });
  if (typeof expected === 'string') await expect(answer).rejects.toThrow(expected);
  else expect((await answer).data).toEqual(expected);
});

test.each([
  [60003, '没有数据', '没有数据'],
  [50000, '内部错误', '服务器开小差了'],
  [40302, '无效会话', '认证过期，请重新登陆'],
  [41000, '参数错误', '请求错误，参数错误'],
])('MicroApi words code %i (%s) as %s', async (code, message, shown) => {
  await backEnd.fail({ match: OTHER, status: 400, reply: { code, type: 'ErrorData', data: { message } } });
  const error: unknown = await MicroApi.post(OTHER).catch((reason: unknown) => reason);
  expect(error).toBeInstanceOf(MicroApiError);
  expect(getPrettyErrorMessage(error, '加载失败')).toBe(`加载失败: ${shown}`);
});

test.each<[reply: unknown, expected: string | undefined, failure: string | undefined]>([
  [{ status: 0 }, '0', undefined],
  [{ status: 1 }, undefined, undefined],
  [{ status: '1', message: '无数据' }, '0', '无数据'],
  [{ status: '1' }, '0', 'Response data status not match 0'],
  [{ result: [] }, '0', 'Response data dont contain status property, cant post processing'],
])('MicroService: %j with expected status %s fails with %s', async (reply, postResponseDataStatus, failure) => {
  await backEnd.fail({ match: 'rest-service/x', status: 200, reply });
  const answer = MicroService.v1('/x', { data: {}, postResponseDataStatus });
  if (failure) await expect(answer).rejects.toThrow(failure);
  else expect((await answer).data).toEqual(reply);
});

test('one client per context', () => {
  expect(MicroService.v2Of('rest-service')).toBe(MicroService.v1);
  expect(MicroService.v2Of('model-openservice')).toBe(MicroService.v2Of('model-openservice'));
  expect(MicroApi.getUrl('/a/b?c=1')).toBe(MicroApi.getUrl('a/b?c=1'));
});

describe('a request URL', () => {
  const JSON_TYPE = 'application/json';
  const FORM_TYPE = 'application/x-www-form-urlencoded';

  test.each<[url: string, text: string, sent: { line: string; type?: string; body?: string }]>([
    [
      buildMicroApiUrl('//pdm-microservice-business//list?a=%20b', { standard: true }),
      'api:/pdm-microservice-business/list?a=%20b&__INTERNAL_standard=1',
      { line: 'POST /bsgw/pdm-microservice-business/list?a=%20b' },
    ],
    [
      buildMicroApiUrl('pdm/list', { data: 'a=1&b=甲', method: 'post' }),
      'api:/pdm/list?__INTERNAL_data=data%3A%2Ca%253D1%2526b%253D%25E7%2594%25B2&__INTERNAL_method=post',
      { line: 'POST /bsgw/pdm/list', type: FORM_TYPE, body: 'a=1&b=甲' },
    ],
    [
      buildMicroServiceUrl('/QVZ/flaw/list', { data: { start: 0 }, postResponseDataStatus: '0' }),
      'ms:/rest-service/QVZ/flaw/list?__INTERNAL_data=data%3Aapplication%2Fjson%2C%257B%2522start%2522%253A0%257D&__INTERNAL_postResponseDataStatus=0',
      { line: 'POST /rest-service/QVZ/flaw/list', type: JSON_TYPE, body: '{"start":0}' },
    ],
    [
      buildMicroServiceUrl('model-openservice', '/tree', { data: '{}', contentType: 'application/json;base64' }).replace(
        '%257B%257D',
        'eyJhIjoi55SyIn0%3D',
      ),
      'ms:/model-openservice/tree?__INTERNAL_data=data%3Aapplication%2Fjson%3Bbase64%2CeyJhIjoi55SyIn0%3D',
      { line: 'POST /model-openservice/tree', type: JSON_TYPE, body: '{"a":"甲"}' },
    ],
  ])('%s', async (url, text, sent) => {
    expect(url).toBe(text);
    await backEnd.fail({ match: 'list', status: 200, reply: { ...envelope, status: 0 } });
    await backEnd.fail({ match: 'tree', status: 200, reply: {} });
    const data = await uniformRequest(url);
    expect(last()).toEqual({ type: null, body: undefined, ...sent });
    if (url.includes('standard')) expect(data).toEqual(envelope.data);
  });

  test('of another kind is refused, without its query', async () => {
    await expect(uniformRequest('http://a/b?token=1')).rejects.toThrow(/^Unsupport url of http:\/\/a\/b$/);
    await expect(uniformRequest('api:/x?__INTERNAL_data=abc')).rejects.toThrow("Not a vaid data uri of 'abc'");
  });
});
