import { useEffect, useState } from 'react';

import { startRecording, type Recording } from '~/core/device/microphone';
import { readMicrophonePermission, requestMicrophonePermission } from '~/core/device/microphonePermission';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import { notifyError } from '~/core/kit/errorNotice';
import { promptRequestPermission } from '~/core/media/promptRequestPermission';
import { queryClient } from '~/core/query/queryClient';
import { useFunc } from '~/core/tools/reactHooks';

import { asr } from './asr';
import { queryNLSToken } from './nlsToken';
import { speechRecognize, type SpeechState } from './speechRecognize';

const rationale = { name: '录音', title: '请允许录音权限', message: '录音用于识别语音信息', buttonPositive: '允许' };

async function record(signal: AbortSignal) {
  const { granted } = await promptRequestPermission(readMicrophonePermission, requestMicrophonePermission, rationale);
  if (!granted) throw new UserAccessibleError('请授予录音权限');
  if (signal.aborted) throw new Error('The hold is over');
  return startRecording();
}

/** The speech recognizer of one screen, and how it stands. */
export function useSpeechRecognizer(onRecognize: (text: string) => void) {
  const onSuccess = useFunc(onRecognize);
  const [now, setNow] = useState<{ state: SpeechState; recording?: Recording }>({ state: 'idle' });
  const [recognizer] = useState(() =>
    speechRecognize({
      record,
      async recognize(uri, params, signal) {
        const { token } = await queryClient.fetchQuery(queryNLSToken());
        return asr({ ...params, sample_rate: 16000, format: 'OPUS', uri, token }, { signal });
      },
      onChange: (state, recording) => setNow({ state, recording }),
      onSuccess,
      onError: message => notifyError(message),
    }),
  );
  useEffect(() => recognizer.cancel, [recognizer]);
  return { ...now, recognizer };
}
