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

test('the camera relay is reached over HTTPS', () => {
  expect(() => readSettings({ ...empty, REMOTE_CAMERA_BASE_URL: 'http://10.0.0.1:1108' })).toThrow('REMOTE_CAMERA_BASE_URL');
  expect(() => readSettings({ ...empty, REMOTE_CAMERA_BASE_URL: 'https://10.0.0.1:1108' })).not.toThrow();
});

test('the public key stands as one line and as a PEM block', () => {
  expect(pub_key.raw).toHaveLength(392);
  expect(pub_key.pom.split('\n').slice(1, -1).join('')).toBe(pub_key.raw);
});
