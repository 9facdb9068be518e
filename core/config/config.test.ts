import { ZodError } from 'zod';

import { pub_key, readSettings } from './config';

const missing = (settings: object): unknown[] => {
  try {
    readSettings({ ...settings });
    return [];
  } catch (error) {
    if (!(error instanceof ZodError)) throw error;
    return error.issues.map(({ path }) => path[0]);
  }
};
const names = missing({});
const empty = Object.fromEntries(names.map(name => [name, '']));

test('every setting must be there, whatever it holds', () => {
  expect(names).toHaveLength(15);
  expect(missing(empty)).toEqual([]);
  expect(missing({ ...empty, APPLINK_URL: undefined })).toEqual(['APPLINK_URL']);
});

describe("the demo's keys", () => {
  const { EXPO_PUBLIC_ORIGIN } = process.env;
  afterEach(() => void (process.env.EXPO_PUBLIC_ORIGIN = EXPO_PUBLIC_ORIGIN));

  test.each([
    ['http://192.168.1.5:8080', []],
    [
      'https://qvz.korvane.invalid',
      ['AMAP_WEB_API_KEY', 'MEASURE_NAME_SPACE', 'MICRO_SERVICE_ACCESS_KEY', 'NLS_APPKEY', 'OSS_DOMAIN', 'OSS_REGION', 'PUB_KEY'],
    ],
  ])('a phone that finds all at %s starts unless it lacks %j', (origin, lacking) => {
    process.env.EXPO_PUBLIC_ORIGIN = origin;
    let error: ZodError | undefined;
    jest.isolateModules(() => {
      try {
        require('./config');
      } catch (thrown) {
        error = thrown as ZodError;
      }
    });
    expect(error?.issues.map(({ path }) => path[0]).toSorted() ?? []).toEqual(lacking);
  });
});

test('the camera relay is reached over HTTPS', () => {
  expect(() => readSettings({ ...empty, REMOTE_CAMERA_BASE_URL: 'http://10.0.0.1:1108' })).toThrow('REMOTE_CAMERA_BASE_URL');
  expect(() => readSettings({ ...empty, REMOTE_CAMERA_BASE_URL: 'https://10.0.0.1:1108' })).not.toThrow();
});

test('the public key stands as one line and as a PEM block', () => {
  expect(pub_key.raw).toHaveLength(392);
  expect(pub_key.pom.split('\n').slice(1, -1).join('')).toBe(pub_key.raw);
});
