/** @jest-environment node */
import { AuthActions, authReducer } from '~/core/login/auth';
import type { AppStore } from '~/core/store/AppStore';
import { async2 } from '~/core/store/asyncThunk';
import { configStore } from '~/core/store/configStore';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { DictCodeSelectors, dictCodeModule, loadCodes } from './dictCodes';

const backEnd = startLocalBackEnd();
let store: AppStore;
const levels = () => DictCodeSelectors.codes(store.getState(), 'FLAW_LEVEL')?.map(({ value }) => value);

beforeEach(() => {
  store = configStore([
    { namespace: 'auth', reducer: authReducer, ofUser: false },
    { namespace: 'async2', reducer: async2, ofUser: false },
    dictCodeModule,
  ]);
  backEnd.signIn();
});

test('two who want the same dictionary send one request, and the codes outlive a sign-out', async () => {
  const loads = [store.dispatch(loadCodes('FLAW_LEVEL')), store.dispatch(loadCodes('FLAW_LEVEL'))];
  expect(DictCodeSelectors.isLoadingCodes(store.getState(), 'FLAW_LEVEL')).toBe(true);
  expect(DictCodeSelectors.isLoadingCodes(store.getState(), 'FLAW_XQJG')).toBe(false);
  await Promise.all([...loads, store.dispatch(loadCodes('FLAW_XQJG'))]);
  expect(backEnd.sent.map(({ line, body }) => [line.split('/').at(-1), body]).sort()).toEqual([
    ['list?codeType=FLAW_LEVEL', undefined],
    ['list?codeType=FLAW_XQJG', undefined],
  ]);
  store.dispatch(AuthActions.loggedOut());
  expect(levels()).toEqual(['10', '20', '30']);
});

test('a failed load keeps nothing, and can be repeated', async () => {
  await backEnd.fail({ match: 'FLAW_LEVEL', status: 500, times: 1 });
  await store.dispatch(loadCodes('FLAW_LEVEL'));
  expect([levels(), DictCodeSelectors.isLoadingCodes(store.getState(), 'FLAW_LEVEL')]).toEqual([undefined, false]);
  await store.dispatch(loadCodes('FLAW_LEVEL'));
  expect(levels()).toHaveLength(3);
});

test('a code without a value is left out, and the others stay', async () => {
  const list = [{ value: 1, name: '一般' }, { value: null, name: '停用' }, { name: '无' }, { value: '2', name: '严重' }];
  await backEnd.fail({ match: 'FLAW_LEVEL', reply: { code: 200, data: { list } }, times: 1 });
  await store.dispatch(loadCodes('FLAW_LEVEL'));
  expect(levels()).toEqual(['1', '2']);
});
