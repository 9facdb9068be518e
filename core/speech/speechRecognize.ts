import { releaseFile } from '~/core/device/localFile';
import type { Recording } from '~/core/device/microphone';
import { getUserAccessibleErrorMessage } from '~/core/errors/userAccessible';

import type { RecognitionParams } from './asr';

/**
 * `running`: the user speaks; `cancelling`: the finger has slid up, and letting go throws the recording away;
 * `waiting`: the recorder has been told to stop; `recognizing`: the service listens.
 */
export type SpeechState = 'idle' | 'running' | 'cancelling' | 'waiting' | 'recognizing';

interface Options {
  /** Gets the permission, and then starts unless the hold is over. */
  record: (signal: AbortSignal) => Promise<Recording>;
  recognize: (uri: string, params: RecognitionParams, signal: AbortSignal) => Promise<string>;
  onChange: (state: SpeechState, recording?: Recording) => void;
  onSuccess: (text: string) => void;
  onError: (message: string) => void;
}

/** The service takes a minute at most. */
const LONGEST = 55_000;

/** Turns each hold of the microphone bar into text. A new hold gives up whatever is left of the last one. */
export function speechRecognize({ record, recognize, onChange, onSuccess, onError }: Options) {
  let state: SpeechState = 'idle';
  let hold = new AbortController();
  let recording: Recording | undefined;

  const isPending = () => state === 'running' || state === 'cancelling';
  function enter(next: SpeechState) {
    if (next === state) return;
    state = next;
    onChange(next, recording);
  }

  function cancel() {
    hold.abort();
    recording?.stop();
    recording = undefined;
    enter('idle');
  }

  function stop() {
    if (!isPending()) return;
    if (!recording) return cancel();
    enter('waiting');
    recording.stop();
  }

  async function start(params: RecognitionParams) {
    cancel();
    hold = new AbortController();
    const { signal } = hold;
    const limit = setTimeout(stop, LONGEST);
    signal.addEventListener('abort', () => clearTimeout(limit));
    let failure = '启动录音失败';
    enter('running');
    try {
      const started = await record(signal);
      if (signal.aborted) started.stop();
      else onChange(state, (recording = started));
      failure = '录音失败';
      const uri = await started.file;
      clearTimeout(limit);
      failure = '识别失败';
      try {
        if (signal.aborted) return;
        enter('recognizing');
        const text = await recognize(uri, params, signal);
        if (signal.aborted) return;
        cancel();
        onSuccess(text);
      } finally {
        releaseFile(uri);
      }
    } catch (error) {
      if (signal.aborted) return;
      cancel();
      onError(getUserAccessibleErrorMessage(error) ?? failure);
    }
  }

  return {
    start,
    stop,
    cancel,
    /** Tells on which side of the cancelling line the finger is. */
    slide: (isAway: boolean) => isPending() && enter(isAway ? 'cancelling' : 'running'),
  };
}
