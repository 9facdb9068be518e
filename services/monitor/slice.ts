import { createAction, createReducer } from '@reduxjs/toolkit';
import dayjs from 'dayjs';
import { call, delay, put, select, take, takeEvery } from 'typed-redux-saga';

import { call as callEndpoint } from '~/core/api/call';
import type { Id } from '~/core/api/replyParts';
import { MonitorDeviceSelectors } from '~/core/equipment/monitorDevice';
import { UnknownOutcomeError } from '~/core/errors/errors';
import { notifyError } from '~/core/kit/errorNotice';
import { getMeasureData, type HistoryPoint } from '~/core/measure/endpoints';
import { devMonitor } from '~/core/measure/loaders';
import { STATE_TAG } from '~/core/measure/monitorMeasures';
import { selectDeviceMeasureValue, selectDeviceMonitorRequesting } from '~/core/measure/selectors';
import { queryClient } from '~/core/query/queryClient';
import { requestKeyOf } from '~/core/query/useRequest';
import type { AppDispatch, ReduxModule, RootState } from '~/core/store/AppStore';
import { DEV_MONITOR } from '~/core/store/measure';
import { putThunk } from '~/core/store/tasks';
import { byId } from '~/core/tools/byId';

import { awaitCommand, sendCommand, type BreakerCommand, type CommandReply } from './endpoints';

/**
 * "requesting" until the server has the command, "error" if it never got there. Then "waiting" while its outcome
 * is asked for, and "unknown" where that brought none. "lost" if nobody knows whether the server has it.
 */
export type CommandStatus = 'requesting' | 'error' | 'lost' | 'waiting' | 'unknown' | 'success' | 'fail';

interface Progress {
  status: CommandStatus;
  /** The server's. */
  commandId?: Id | null;
  /** When it was carried out. */
  commandTime?: Id | null;
}

interface Operation extends Progress {
  deviceId: Id;
  name?: string;
  command: BreakerCommand;
  requestTime: number;
}

interface MonitorState {
  /** Today's values by `<device>_<tag>`. */
  measure: Record<string, HistoryPoint[] | undefined>;
  electricBreak: {
    op: Record<number, Operation | undefined>;
    /** A device's operations, the newest first. */
    deviceIndex: Record<Id, number[] | undefined>;
  };
}

declare module '~/core/store/AppStore' {
  interface RootState {
    monitor: MonitorState;
  }
}

const requestCommand = createAction<{ deviceId: Id; command: BreakerCommand }>('monitor/command#request');
export const combineElectricBreak = (deviceId: Id) => requestCommand({ deviceId, command: 'combine' });
export const divideElectricBreak = (deviceId: Id) => requestCommand({ deviceId, command: 'divide' });
export const queryCommandResult = createAction('monitor/command#query', (id: number) => ({ payload: { id } }));

const commandStarted = createAction('monitor/command#start', (deviceId: Id, id: number, command: BreakerCommand, name?: string) => ({
  meta: { deviceId },
  payload: { id, time: Date.now(), command, name },
}));
const commandProgressed = createAction('monitor/command#status', (id: number, payload: Progress) => ({ meta: { id }, payload }));
const historyLoaded = createAction('monitor/measure', (deviceId: Id, measureTag: string, payload: HistoryPoint[]) => ({
  meta: { deviceId, measureTag },
  payload,
}));

/** Today's values by their time in milliseconds. */
export const loadMeasureHistory = (devId: Id, tag: string) => async (dispatch: AppDispatch) => {
  const points = await callEndpoint(getMeasureData, { devId, tag, start: dayjs().startOf('day').valueOf(), end: Date.now() });
  dispatch(historyLoaded(devId, tag, points));
};

const initialState: MonitorState = { measure: byId(), electricBreak: { op: byId(), deviceIndex: byId() } };

const monitorReducer = createReducer(initialState, builder =>
  builder
    .addCase(historyLoaded, ({ measure }, { meta, payload }) => void (measure[`${meta.deviceId}_${meta.measureTag}`] = payload))
    .addCase(commandStarted, ({ electricBreak: { op, deviceIndex } }, { meta: { deviceId }, payload: { id, time, command, name } }) => {
      op[id] = { deviceId, name, command, status: 'requesting', requestTime: time };
      (deviceIndex[deviceId] ??= []).unshift(id);
    })
    .addCase(commandProgressed, ({ electricBreak: { op } }, { meta: { id }, payload: { status, commandId, commandTime } }) => {
      const operation = op[id];
      // It went with the user who sent it.
      if (!operation) return;
      operation.status = status;
      operation.commandId = commandId ?? operation.commandId;
      operation.commandTime = commandTime ?? operation.commandTime;
    }),
);

export const selectOperation = ({ monitor }: RootState, id: number) => monitor.electricBreak.op[id];
export const selectOperationIds = ({ monitor }: RootState, deviceId: Id) => monitor.electricBreak.deviceIndex[deviceId];

/** The server has not yet answered the device's newest command. */
export const selectIsSending = (state: RootState, deviceId: Id) =>
  selectOperation(state, selectOperationIds(state, deviceId)?.[0] ?? 0)?.status === 'requesting';

/** The screen is told an id alone; the names are those of whichever monitor watches the device. */
export const selectPathTo = (state: RootState, deviceId: Id) =>
  Object.values(MonitorDeviceSelectors.root(state).current).find(path => String(path?.at(-1)?.id) === String(deviceId));

/** The breakers whose screen is open, and shows how their commands go. */
export const watchedBreakers = new Set<string>();

function* tellIfLeft(id: number, error?: unknown) {
  const operation = yield* select(selectOperation, id);
  if (!operation || operation.status === 'success' || watchedBreakers.has(String(operation.deviceId))) return;
  const { name = '', command, status } = operation;
  notifyError(status === 'unknown' ? new UnknownOutcomeError() : error, `${name} ${command === 'combine' ? '合闸' : '断开'}失败`);
}

/** A load that is under way may have read the breaker before it moved. */
function* readBreaker(deviceId: Id) {
  while (yield* select(selectDeviceMonitorRequesting, deviceId)) yield* take(DEV_MONITOR);
  yield* putThunk(devMonitor(deviceId));
}

const LOOKS = 5;
const BETWEEN_LOOKS = 4000;

/** After a command without a reply only the breaker itself tells, and it takes its time to move. */
function* watchBreaker(deviceId: Id) {
  const stateOf = (state: RootState) => selectDeviceMeasureValue(state, deviceId, STATE_TAG);
  const before = yield* select(stateOf);
  for (let look = 0; look < LOOKS && (yield* select(stateOf)) === before; look++) {
    yield* readBreaker(deviceId);
    yield* delay(BETWEEN_LOOKS);
  }
}

function* noteReply(id: number, { done, success, commandId, commandTime }: CommandReply) {
  yield* put(commandProgressed(id, { status: done ? (success ? 'success' : 'fail') : 'unknown', commandId, commandTime }));
  const operation = yield* select(selectOperation, id);
  if (!done || !operation) return;
  // Curves are not polled, and the one on the screen below would still show the current that was cut.
  if (success) void queryClient.invalidateQueries({ queryKey: requestKeyOf(getMeasureData) });
  yield* readBreaker(operation.deviceId);
}

/** A command whose outcome is open is never sent again; only the outcome is asked for. */
function* queryCommand(id: number) {
  const operation = yield* select(selectOperation, id);
  if (operation?.status !== 'unknown') return;
  yield* put(commandProgressed(id, { status: 'waiting' }));
  yield* noteReply(id, yield* call(() => callEndpoint(awaitCommand, { commandId: operation.commandId ?? undefined }).catch(() => ({}))));
}

/** To the end, whether or not anybody still looks. */
function* followCommand(id: number) {
  yield* queryCommand(id);
  yield* tellIfLeft(id);
}

let lastOperationId = 0;

function* runCommand({ payload: { deviceId, command } }: ReturnType<typeof requestCommand>) {
  // A second tap may come before the button is drawn as off.
  if (yield* select(selectIsSending, deviceId)) return;
  const id = ++lastOperationId;
  const path = yield* select(selectPathTo, deviceId);
  yield* put(commandStarted(deviceId, id, command, path?.at(-1)?.name));
  const reply = yield* call(() => callEndpoint(sendCommand, { devId: deviceId, command }).catch((error: unknown) => ({ error })));
  if ('error' in reply) {
    const isLost = reply.error instanceof UnknownOutcomeError;
    yield* put(commandProgressed(id, { status: isLost ? 'lost' : 'error' }));
    yield* tellIfLeft(id, reply.error);
    if (isLost) yield* watchBreaker(deviceId);
    return;
  }
  yield* noteReply(id, reply);
  yield* followCommand(id);
}

function* monitorSaga() {
  yield* takeEvery(requestCommand, runCommand);
  yield* takeEvery(queryCommandResult, ({ payload: { id } }) => followCommand(id));
}

/** The commands that were sent to breakers while the app runs. */
export const monitorModule: ReduxModule = { namespace: 'monitor', reducer: monitorReducer, saga: monitorSaga, ofUser: true };
