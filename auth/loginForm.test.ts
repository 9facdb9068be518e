/*
 * Runs the sign-in form's resolver against a local back end and checks two things: the messages
 * per field and which questions went out. The second matters because a question should be asked
 * only with the agreement given, a name present and no code typed.
 */
import { queryClient } from '~/core/query/queryClient';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { noLogin, resolveLogin, type LoginValues } from './loginForm';

const backEnd = startLocalBackEnd();
/**
 * Keeps what follows the last question mark of each request line, such as `userNo=DEMO`.
 */
const asked = () => backEnd.sent.map(({ line }) => line.replace(/.*\?/, ''));

// An answer kept from one case could spare the next its question.
afterEach(() => queryClient.clear());

const filled: LoginValues = { username: 'demo', password: 'x', agree: true, mfa: '' };
const CODE = '该用户已开启MFA动态验证，请输入动态验证码';

// Each row holds the case, the values, the expected messages and the expected questions.
test.each<[string, LoginValues, Partial<Record<keyof LoginValues, string>>, string[]]>([
  ['nothing is filled in', noLogin, { username: '请输入用户名', password: '请输入密码', agree: '请阅读并同意以上协议' }, []],
  ['the agreement is missing', { ...filled, username: 'demomfa', agree: false }, { agree: '请阅读并同意以上协议' }, []],
  ['all is well', filled, {}, ['userNo=DEMO']],
  ['a code is missing', { ...filled, username: 'demomfa' }, { mfa: CODE }, ['userNo=DEMOMFA']],
  [
    'code and password are missing',
    { ...filled, username: 'demomfa', password: '' },
    { password: '请输入密码', mfa: CODE },
    ['userNo=DEMOMFA'],
  ],
  ['the code is there', { ...filled, username: 'demomfa', mfa: '1' }, {}, []],
])('when %s', async (_name, values, messages, questions) => {
  // The resolver reads the values alone, so context and options can be empty.
  const { errors } = await resolveLogin(values, undefined, {} as never);
  expect(Object.fromEntries(Object.entries(errors).map(([field, error]) => [field, error.message]))).toEqual(messages);
  expect(asked()).toEqual(questions);
});

test('an account whose status cannot be learnt does not pass for one without a code', async () => {
  // Drops the connection for the status question.
  await backEnd.fail({ match: 'ismfa', drop: true });
  const { errors } = await resolveLogin(filled, undefined, {} as never);
  expect(errors.mfa).toMatchObject({ type: 'unknown', message: '网络异常' });
});
