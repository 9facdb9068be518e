import { runSaga, stdChannel } from 'redux-saga';
import { call, delay } from 'typed-redux-saga';

import { CustomApiError, WORDLESS } from '~/core/errors/errors';
import { asNoticeError, getPrettyErrorMessage, isErrorNotified, setErrorNotified } from '~/core/errors/errorWording';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import { clearLoginToken, setLoginToken } from '~/core/login/loginToken';

import { notifyError, notifyPromise, notifySagaTask } from './errorNotice';
import { messageEmitter, Messager, type MessageEvent } from './Messager';

let events: string[];
const unsubscribe = messageEmitter.subscribe((event: MessageEvent) =>
  events.push(event.type === 'show' ? `${event.payload.type} ${event.payload.text} ${event.payload.duration}` : 'close'),
);
beforeEach(() => {
  events = [];
});
afterAll(unsubscribe);

const turn = () => new Promise(resolve => setTimeout(resolve, 1));

const withNotice = asNoticeError(Object.assign(new Error('x'), { prettyMessage: '请求错误' }), '设备已停用');

test.each<[string, unknown, string | undefined, string]>([
  ['a text', '请确认所有巡视项', undefined, '请确认所有巡视项'],
  ['a notice before the pretty message', withNotice, undefined, '设备已停用'],
  ['a pretty message after the base', { prettyMessage: '服务器开小差了' }, '保存失败', '保存失败: 服务器开小差了'],
  ['an empty pretty message with a base', { prettyMessage: '' }, '删除附件失败', '删除附件失败'],
  ['an empty pretty message alone', { prettyMessage: '' }, undefined, '出错了'],
  ['no network', new TypeError('Network request failed'), '保存失败', '保存失败: 网络异常'],
  ['no English where a service gives no reason', new CustomApiError(WORDLESS.noMessage), '加载失败', '加载失败'],
  ['nor where its refusal is a bare text', WORDLESS.noResult, '加载失败', '加载失败'],
  ['an error for users', new UserAccessibleError('请授予录音权限'), undefined, '请授予录音权限'],
  ['any other error', new Error('undefined is not a function'), undefined, '出错了'],
  ['nothing', undefined, undefined, '出错了'],
])('a user reads %s', (_, error, base, message) => {
  expect(getPrettyErrorMessage(error, base)).toBe(message);
});

test('each error is shown once; a text until the work that threw it is over', async () => {
  const error = new Error('Network Error');
  const kept = Object.freeze({ prettyMessage: '请求错误' });
  for (const failure of [error, error, kept, kept, '请选择设备', '请选择设备']) notifyError(failure);
  await turn();
  notifyError('请选择设备');
  notifyError(error);
  expect(events).toEqual(['网络异常', '请求错误', '请选择设备', '请选择设备'].map(text => `error ${text} 1500`));
  expect(Object.keys(error)).toEqual([]);
});

test('errors that are not for users can be left out, and are not marked', () => {
  const plain = new Error('x');
  notifyError(plain, { ignoreNonNoticeError: true });
  notifyError(asNoticeError('工单已被处理'), { ignoreNonNoticeError: true });
  expect(events).toEqual(['error 工单已被处理 1500']);
  expect(isErrorNotified(plain)).toBe(false);
});

test('an operation that outlasts its login leaves no toast to the next user', async () => {
  setLoginToken('one');
  void notifyPromise(new Promise(() => {}), '提交');
  clearLoginToken();
  await turn();
  expect(events).toEqual(['loading 提交中... 0', 'close']);
});

test('an operation goes from progress to its result', async () => {
  const seen = new Error('x');
  setErrorNotified(seen);
  await notifyPromise(Promise.resolve(), '提交');
  await notifyPromise(Promise.reject(asNoticeError('余额不足')), { operation: '提交', errorText: '未提交' });
  await notifyPromise(Promise.reject(seen));
  expect(events).toEqual([
    'loading 提交中... 0',
    'success 提交成功 1500',
    'loading 提交中... 0',
    'error 未提交: 余额不足 1500',
    'loading loading... 0',
    'close',
  ]);
});

test('a task that is cancelled takes its toast along, one that has ended shows no progress', async () => {
  const run = (ms: number) =>
    runSaga({ channel: stdChannel(), dispatch: () => {} }, function* () {
      yield* delay(ms);
      yield* call(() => {});
    });
  const cancelled = run(1000);
  const notice = notifySagaTask(cancelled, '上传');
  cancelled.cancel();
  await notice;

  const ended = run(0);
  await ended.toPromise();
  await notifySagaTask(ended, '上传');
  expect(events).toEqual(['loading 上传中... 0', 'close', 'success 上传成功 1500']);
});

test('Messager takes key, duration and callback in any of their forms', () => {
  const onClose = jest.fn();
  const requests: unknown[] = [];
  const stop = messageEmitter.subscribe(event => event.type === 'show' && requests.push(event.payload));
  const { key } = Messager.info('a');
  Messager.info('b', Messager.LONG);
  Messager.loading('c', 'upload', Messager.FOREVER, onClose);
  Messager.error('d', onClose);
  Messager.warn({ text: 'e', type: 'success' });
  stop();
  expect(key).toMatch(/^__msg_\d+$/);
  expect(requests).toMatchObject([
    { text: 'a', key, type: 'info', duration: 1500 },
    { text: 'b', duration: 2500 },
    { text: 'c', key: 'upload', duration: 0 },
    { text: 'd', duration: 1500 },
    { text: 'e', type: 'warn' },
  ]);
  expect(onClose).not.toHaveBeenCalled();
  (requests as { onClose: () => void }[]).forEach(request => request.onClose());
  expect(onClose).toHaveBeenCalledTimes(2);
});
