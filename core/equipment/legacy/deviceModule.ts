import type { Task } from 'redux-saga';
import { call, cancel, delay, fork, put, select, take } from 'typed-redux-saga';

import { call as callEndpoint } from '~/core/api/call';
import { currentLogin } from '~/core/login/loginToken';
import type { ReduxModule, RootState } from '~/core/store/AppStore';

import { queryDev } from './endpoints';
import { deviceReducer, requestDeviceSearch, searchLoaded, searchPending } from './slice';

const PAGE = 10;
const TYPING_REST = 500;

function* deviceSearch(page: { text?: string; start: number; limit: number }, isNew: boolean) {
  const { text: q, start, limit } = page;
  const login = currentLogin();
  if (isNew) yield* delay(TYPING_REST);
  yield* put(searchPending(true));
  // A failure leaves the hits as they are; the next key or scroll asks again.
  const hits = yield* call(() => callEndpoint(queryDev, { q, start, limit }).catch(() => undefined));
  if (hits && login === currentLogin()) yield* put(searchLoaded(page, hits));
  yield* put(searchPending(false));
}

/** Paces the search for devices by name. */
function* deviceSaga() {
  let last: { text?: string; task: Task } | undefined;
  while (true) {
    const { text, limit = PAGE } = (yield* take(requestDeviceSearch)).payload;
    const isSame = !!last && last.text === text;
    if (last?.task.isRunning()) {
      if (isSame) continue;
      yield* cancel(last.task);
    }
    const held = yield* select(({ device }: RootState) => device.search);
    const goesOn = isSame && held.text === text;
    if (goesOn && held.completed) continue;
    last = { text, task: yield* fork(deviceSearch, { text, start: goesOn ? held.list.length : 0, limit }, !isSame) };
  }
}

/** The device tree of the legacy business service, with its bays and factory stations. It shares no node with the hierarchy. */
export const deviceModule: ReduxModule = { namespace: 'device', reducer: deviceReducer, saga: deviceSaga, ofUser: true };
