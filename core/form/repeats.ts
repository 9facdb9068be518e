import { TASK_CANCEL } from '@redux-saga/symbols';

import { confirm } from '~/core/device/confirm';
import { UnknownOutcomeError } from '~/core/errors/errors';
import { goBack } from '~/core/navigation/navigation';
import { delay } from '~/core/tools/basics';

const TO_LEAVE = 1000;

const question = {
  title: '上次提交结果未知',
  message: '上次的内容可能已经保存，再次提交可能会重复。请先返回核对。',
  yes: '仍然提交',
  no: '返回核对',
};

async function leaveScreen() {
  goBack();
  // While a submission runs, nobody asks whether the changes are to be dropped.
  await delay(TO_LEAVE);
}

/** Where nobody knows whether a submission was done. One is called off by a check, or because its screen was left. */
export type OpenOutcome = 'sending' | 'unknown' | 'called off';

/** Keeps a form from making a second record: after a submission that had no reply, the next one asks first. `uncover` shows the list. */
export function createRepeatQuestion(uncover: () => unknown = leaveScreen) {
  let last: OpenOutcome | undefined;

  async function follow<Result>(work: PromiseLike<Result>) {
    last = 'sending';
    try {
      const result = await work;
      last = result === TASK_CANCEL ? 'called off' : undefined;
      return result;
    } catch (error) {
      last = error instanceof UnknownOutcomeError && !error.looksFirst ? 'unknown' : undefined;
      throw error;
    }
  }

  async function askFirst(send: () => unknown) {
    if (await confirm(question)) return follow(Promise.resolve(send()));
    await uncover();
    return TASK_CANCEL;
  }

  return {
    send(send: () => unknown) {
      if (last === 'unknown') return askFirst(send);
      const outcome = send();
      const isPending = typeof outcome === 'object' && outcome !== null && 'then' in outcome;
      return isPending ? follow(outcome as PromiseLike<unknown>) : outcome;
    },
    last: () => last,
    /** An earlier visit has sent the same, and had no reply. */
    doubt: () => void (last = 'unknown'),
  };
}
