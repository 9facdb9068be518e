import { call as wait, put, retry, select } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import { AuthSelector } from '~/core/login/auth';

import { getLastCheckInInfoToday, isCheckInManager, postCheckIn } from './endpoints';
import type { CheckInValues } from './records';
import { CheckInActions } from './slice';

const ATTEMPTS = 3;
const PAUSE = 5000;

export function* setupLastCheckInInfo() {
  const { count, time } = yield* retry(ATTEMPTS, PAUSE, () => call(getLastCheckInInfoToday, undefined));
  yield* put(CheckInActions.setLastInfo({ count, lastRecord: time ? { time } : undefined }));
}

export function* setupIsCheckInManager() {
  const isManager = yield* retry(ATTEMPTS, PAUSE, () => call(isCheckInManager, undefined));
  yield* put(CheckInActions.setIsManager(isManager));
}

export function* submitCheckin(values: CheckInValues) {
  const user = yield* select(AuthSelector.user);
  if (!user) throw new Error('Nobody is signed in');
  yield* wait(() => call(postCheckIn, { values, user }));
  yield* put(CheckInActions.record({ time: values.time }));
}
