import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { stackLayout } from '~/core/navigation/layouts';
import { handOver, normalizeParams, type LegacyNavigation } from '~/core/navigation/navigation';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { mountCentre, type Notices } from '~/core/notice/notices';
import { calls, draw, settle } from '~/core/testing/draw';

import { ScanLogin } from './ScanLogin';
import { signInQRCodeHandler } from './signInQRCodeHandler';
import { loginCodeCheck, scanLoginModule, ssoLogin } from './slice';

const Screen = withHandedParams(ScanLogin);

/** A new code of the web platform's sign-in page. */
async function showCode() {
  const page = await (await fetch('http://localhost/sso')).text();
  return /sso\/state\/([\w-]+)/.exec(page)?.[1] as string;
}
const pageSays = async (code: string) => (await fetch(`http://localhost/sso/state/${code}`)).text();

const start = () => draw({ _layout: stackLayout({}), index: () => null, ScanLogin: () => <Screen /> }, { modules: [scanLoginModule] });
const open = (id: string) => settle(() => router.push({ pathname: '/ScanLogin', params: normalizeParams(handOver({ id })) }));
const isOpen = () => screen.queryByText(/登录|二维码|checking/) !== null;

test('the code of a sign-in page opens the screen, with all that follows the question mark', () => {
  const dispatch = jest.fn();
  const navigation = { dispatch } as unknown as LegacyNavigation;
  expect(signInQRCodeHandler({ navigation }, { data: 'https://localhost/sso?a?b&c=1' })).toBe(true);
  expect(dispatch).toHaveBeenCalledWith(expect.objectContaining({ routeName: 'ScanLogin', params: { id: 'a?b&c=1' } }));
  expect(signInQRCodeHandler({ navigation }, { data: 'https://localhost/sso?' })).toBeUndefined();
});

test('a confirmed code signs its page in, once, and closes the screen, also when it is opened again', async () => {
  const store = await start();
  const code = await showCode();
  await open(code);
  calls.sent.length = 0;
  await settle(() => {
    fireEvent.press(screen.getByText('确认登录'));
    void store.dispatch(ssoLogin(code));
  });
  expect(calls.sent).toHaveLength(1);
  expect(isOpen()).toBe(false);
  expect(await pageSays(code)).toMatch('您已登录');
  await open(code);
  expect(isOpen()).toBe(false);
});

test('an unknown code is out of date', async () => {
  await start();
  await open('unknown');
  screen.getByText('二维码已失效');
  await settle(() => fireEvent.press(screen.getByText('取消')));
  expect(isOpen()).toBe(false);
});

test('a failed check can be repeated, and nothing is called a failure before', async () => {
  await start();
  const code = await showCode();
  calls.slow.push('mobileWorkService');
  await open(code);
  screen.getByText('checking...');
  calls.slow.length = 0;
  calls.lost.push('mobileWorkService');
  await settle(undefined, 1000);
  await open('other');
  await settle(() => fireEvent.press(screen.getByText('登录码校验失败')));
  calls.lost.length = 0;
  await settle(() => fireEvent.press(screen.getByText('请重试')));
  screen.getByText('二维码已失效');
});

test.each([
  ['has no reply', handOver, ['mobileWorkService'], '结果未知，请核对后再试'],
  ['only an address asks for', (params: { id: string }) => params, [], '页面已关闭，请返回后重新打开'],
])('a sign-in that %s says what became of it, and no code is taken', async (_, given, lost, text) => {
  let notices: Notices = {};
  const unmount = mountCentre(drawn => void (notices = drawn));
  const store = await start();
  const code = await showCode();
  await settle(() => store.dispatch(loginCodeCheck(code)));
  await settle(() => router.push({ pathname: '/ScanLogin', params: normalizeParams(given({ id: code })) }));
  calls.lost.push(...lost);
  await settle(() => void store.dispatch(ssoLogin(code)));
  calls.lost.length = 0;
  expect(Object.values(notices)).toMatchObject([{ text }]);
  expect(await pageSays(code)).not.toMatch('您已登录');
  unmount();
});

test('the reply for an earlier code changes nothing', async () => {
  const store = await start();
  const [first, second] = [await showCode(), 'unknown'];
  calls.slow.push('mobileWorkService');
  const check = store.dispatch(loginCodeCheck(first));
  calls.slow.length = 0;
  await settle(() => store.dispatch(loginCodeCheck(second)));
  await settle(undefined, 2000);
  await check;
  expect(store.getState().scanLogin).toMatchObject({ codeId: second, valid: false });
});
