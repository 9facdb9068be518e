import { call, delay, race, select } from 'typed-redux-saga';

import { call as callEndpoint } from '~/core/api/call';
import { UnknownOutcomeError } from '~/core/errors/errors';
import { getFailureText } from '~/core/errors/errorWording';
import { notifyError } from '~/core/kit/errorNotice';
import { AuthSelector } from '~/core/login/auth';

import { operateAsset, pollOperation, revertAsset, type OperationBody, type OperationReply } from './endpoints';
import type { Operation } from './operations';

const POLL_PAUSE = 5000;
const FEEDBACK_TIMEOUT = 60_000;
const OUTCOME_SHOWN = 2000;

export interface Stage {
  status: 'pending' | 'success' | 'error';
  title: string;
}

export interface OperationRun {
  operation: Operation;
  devId?: string;
  sourceAddr?: string;
  /** Gets each stage, and nothing at the end. */
  show: (stage?: Stage) => void;
  onCommandAnswered: () => void;
  /** Runs also after a failure: the device may have done a part of it, or all. */
  reload?: () => void;
}

/** Gives nothing when the request fails, and the error where nobody knows whether the device got it. */
const ask = (row: typeof pollOperation, body: OperationBody) =>
  call(() => callEndpoint(row, body).catch(error => (error instanceof UnknownOutcomeError ? error : undefined)));

/** Its failure is told also once the next operation, or the panel's end, has cancelled this one: somebody may rely on the device. */
function* command({ operation: { type, label }, devId: devid, sourceAddr }: OperationRun) {
  const sent = callEndpoint(operateAsset, { type, devid, zdljdz: sourceAddr });
  let isCancelled = true;
  try {
    const reply = yield* call(() => sent.catch(error => (error instanceof UnknownOutcomeError ? error : undefined)));
    isCancelled = false;
    return reply;
  } finally {
    if (isCancelled) sent.catch(error => notifyError(error, `${label}失败`));
  }
}

const namesOrder = ({ orderid }: OperationReply) => Boolean(orderid);

function* pollUntilDone(orderid: unknown, cz: string) {
  while (true) {
    const reply = yield* ask(pollOperation, { type: 'polling', orderid, cz });
    if (!reply || reply instanceof UnknownOutcomeError) return 'failed';
    if (reply.status === 2) return 'done';
    yield* delay(POLL_PAUSE);
  }
}

/** Command, feedback and reversion. Gives the text of what went wrong, if anything did. */
function* passStages(run: OperationRun) {
  const { operation, devId: devid, show, onCommandAnswered } = run;
  const { label, pullType, isIssued = namesOrder } = operation;
  show({ status: 'pending', title: `${label}中...` });
  const reply = yield* command(run);
  onCommandAnswered();
  if (!reply || reply instanceof UnknownOutcomeError) return getFailureText(reply, `${label}失败`);
  if (!isIssued(reply)) return `${label}命令下发失败`;

  if (pullType) {
    show({ status: 'pending', title: `${label}命令已下发，等待反馈` });
    const { feedback } = yield* race({ feedback: call(pollUntilDone, reply.orderid, pullType), late: delay(FEEDBACK_TIMEOUT) });
    if (feedback !== 'done') return `${label}执行结果查询${feedback ? '失败' : '超时'}`;
    // Outside the race: what the device has done must get its reversion.
    yield* delay(POLL_PAUSE);
  }

  show({ status: 'pending', title: `${label}已执行，正在复归` });
  const user = yield* select(AuthSelector.user);
  const reversion = yield* ask(revertAsset, { type: 'reversion', devid, buro: user?.buroNo, subburo: user?.subBuroNo });
  if (!reversion || reversion instanceof UnknownOutcomeError) return getFailureText(reversion, `${label}失败`);
  return reversion.status === 1 ? undefined : '复归失败，请重试';
}

export function* runOperation(run: OperationRun) {
  const failure = yield* passStages(run);
  run.show(failure ? { status: 'error', title: failure } : { status: 'success', title: `${run.operation.label}成功` });
  run.reload?.();
  yield* delay(OUTCOME_SHOWN);
  run.show();
}
