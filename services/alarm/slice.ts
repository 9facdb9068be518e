import { createAction, createReducer } from '@reduxjs/toolkit';
import type { Task } from 'redux-saga';
import { all, call, cancel, cancelled, fork, put, select, take } from 'typed-redux-saga';

import { confirmAlarm, queryAlarms } from '~/core/api/legacy/alarmService';
import { UnknownOutcomeError } from '~/core/errors/errors';
import { getFailureText } from '~/core/errors/errorWording';
import { Messager } from '~/core/kit/Messager';
import { AuthSelector, LoginActionType, LogoutActionType } from '~/core/login/auth';
import { currentLogin } from '~/core/login/loginToken';
import type { ReduxModule, RootState } from '~/core/store/AppStore';

import { AlarmActions } from './AlarmActions';
import type { AlarmId, LegacyAlarm } from './legacyAlarm';
import { readSoapAlarms } from './readSoapAlarms';

interface AlarmConfirmState {
  pending?: boolean;
  success?: boolean;
  error?: unknown;
}

interface AlarmState {
  /** As the last successful query gave them. */
  alarms?: LegacyAlarm[];
  pending?: boolean;
  error?: unknown;
  confirm: Record<AlarmId, AlarmConfirmState | undefined>;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    alarm: AlarmState;
  }
}

const query = {
  pending: createAction('alarm/query_alarms#pending'),
  success: createAction<LegacyAlarm[] | undefined>('alarm/query_alarms#success'),
  error: createAction('alarm/query_alarms#error', (error: unknown) => ({ payload: error })),
  cancel: createAction('alarm/query_alarms#cancel'),
};

const ofAlarm = (soeId: AlarmId, error?: unknown) => ({ payload: error, meta: { soeId } });
const confirmation = {
  pending: createAction('alarm/confirm_alarm#pending', ofAlarm),
  success: createAction('alarm/confirm_alarm#success', ofAlarm),
  error: createAction('alarm/confirm_alarm#error', ofAlarm),
  cancel: createAction('alarm/confirm_alarm#cancel', ofAlarm),
};

const initialState: AlarmState = { confirm: {} };

// A confirmation runs on across a sign-out, which takes its entry: its outcome makes no new one.
const alarmReducer = createReducer(initialState, builder =>
  builder
    .addCase(LogoutActionType, () => initialState)
    .addCase(query.pending, state => ({ ...state, pending: true }))
    .addCase(query.success, (state, { payload = [] }) => ({ ...state, pending: false, alarms: payload, error: undefined }))
    .addCase(query.error, (state, { payload }) => ({ ...state, pending: false, error: payload }))
    .addCase(query.cancel, state => ({ ...state, pending: false }))
    .addCase(confirmation.pending, ({ confirm }, { meta: { soeId } }) => {
      confirm[soeId] = { ...confirm[soeId], pending: true };
    })
    .addCase(confirmation.success, ({ alarms, confirm }, { meta: { soeId } }) => {
      const alarm = alarms?.find(known => String(known.soeId) === String(soeId));
      if (alarm) alarm.isProcessed = true;
      if (confirm[soeId]) confirm[soeId] = { pending: false, success: true };
    })
    .addCase(confirmation.error, ({ confirm }, { payload, meta: { soeId } }) => {
      if (confirm[soeId]) confirm[soeId] = { pending: false, error: payload };
    })
    .addCase(confirmation.cancel, ({ confirm }, { meta: { soeId } }) => {
      if (confirm[soeId]) confirm[soeId].pending = false;
    }),
);

export function selectConfirmStatus({ alarm }: RootState, soeId: AlarmId) {
  const { pending, error, success } = alarm.confirm[soeId] ?? {};
  return pending ? 'pending' : error ? 'failed' : success ? 'confirmed' : undefined;
}

const selectUser = (state: RootState) => (AuthSelector.isLogged(state) ? AuthSelector.user(state) : undefined);

function* queryTask() {
  const user = yield* select(selectUser);
  if (!user) return;
  try {
    yield* put(query.pending());
    const records = yield* call(queryAlarms, user.buroNo ?? '', user.subBuroNo ?? '');
    yield* put(query.success(yield* call(readSoapAlarms, records ?? [])));
  } catch (error) {
    yield* put(query.error(error));
  } finally {
    if (yield* cancelled()) yield* put(query.cancel());
  }
}

/** The newest query wins. A confirmed alarm may have left the list, so that asks anew too. After a sign-out it finds no user and ends at once. */
function* watchQueryAlarms() {
  while (true) {
    const task = yield* fork(queryTask);
    yield* take([AlarmActions.queryAlarms.type, confirmation.success.type, LoginActionType, LogoutActionType]);
    yield* cancel(task);
  }
}

/** Without a reply, the list tells whether the service has confirmed the alarm. It may not have done so yet, or no longer have it. */
function* confirmSurely(soeId: AlarmId, userNo: string) {
  try {
    yield* call(confirmAlarm, soeId, userNo);
  } catch (failure) {
    if (!(failure instanceof UnknownOutcomeError)) throw failure;
    yield* call(queryTask);
    const { alarms, error } = yield* select(({ alarm }: RootState) => alarm);
    const held = error ? undefined : alarms?.find(alarm => String(alarm.soeId) === String(soeId));
    if (!held?.isProcessed) throw failure;
  }
}

function* confirmTask(soeId: AlarmId, failure: () => string) {
  const user = yield* select(selectUser);
  const login = currentLogin();
  if (!user) return;
  try {
    yield* put(confirmation.pending(soeId));
    yield* call(confirmSurely, soeId, user.userNo);
    yield* put(confirmation.success(soeId));
  } catch (error) {
    yield* put(confirmation.error(soeId, error));
    // Whoever confirmed it may have left its screen. After a sign-out it concerns nobody.
    if (login === currentLogin()) Messager.error(getFailureText(error, failure()));
  } finally {
    if (yield* cancelled()) yield* put(confirmation.cancel(soeId));
  }
}

function* watchConfirmAlarm() {
  const tasks = new Map<string, Task>();
  while (true) {
    const { soeId, failure } = (yield* take(AlarmActions.confirmAlarm)).meta;
    if (!tasks.get(String(soeId))?.isRunning()) tasks.set(String(soeId), yield* fork(confirmTask, soeId, failure));
  }
}

function* alarmSaga() {
  yield* all([call(watchQueryAlarms), call(watchConfirmAlarm)]);
}

/** The current alarms of the user's bureau, as the SOAP service tells them, and the confirmations sent to it. */
export const alarmModule: ReduxModule = { namespace: 'alarm', reducer: alarmReducer, saga: alarmSaga, ofUser: true };
