import { fireEvent, screen } from 'expo-router/testing-library';
import { useState } from 'react';

import { SearchBar } from '~/core/kit/SearchBar';
import { draw, settle } from '~/core/testing/draw';

import { SpeechRecognizerOverlayer } from './SpeechRecognizerOverlayer';

jest.mock('~/core/device/microphonePermission', () => ({ readMicrophonePermission: async () => ({ granted: true }) }));
jest.mock('~/core/device/microphone', () => ({
  startRecording: async () => ({ file: Promise.resolve('file:///speech'), stop() {}, level: () => 0 }),
}));
jest.mock('./asr', () => ({ asr: () => new Promise(resolve => setTimeout(resolve, 1000, '配电房')) }));

function Search() {
  const [text, setText] = useState('');
  return (
    <SpeechRecognizerOverlayer searchText={text} onRecognize={setText}>
      <SearchBar value={text} onChangeText={setText} />
    </SpeechRecognizerOverlayer>
  );
}

test.each([
  ['is searched for', undefined, '配电房'],
  ['gives way to what is typed before it is understood', '主变', '主变'],
])('what is said %s', async (_what, typed, searched) => {
  await draw({ index: Search });
  const field = screen.getByPlaceholderText('搜索');
  const bar = screen.getByLabelText('按住 说出搜索关键字');
  for (const event of ['responderGrant', 'responderRelease']) await settle(() => fireEvent(bar, event, { nativeEvent: { pageY: 0 } }));
  if (typed) await settle(() => fireEvent.changeText(field, typed));
  await settle(undefined, 2000);
  expect(field.props.value).toBe(searched);
});
