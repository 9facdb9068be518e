/*
 * Checks the way from a browser's recording to recognised text in two halves. The first builds
 * WebM bytes, converts them to Ogg and sends them with asr() to a local back end, including
 * expired tokens and refusals. The second drives speechRecognize() with a hand-worked recorder and
 * fake timers, so that each test decides when the recorder starts, ends or fails, and compares the
 * states passed through.
 */
import { mkdtemp, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

import { secondsOfSpeech } from '~/backend/world/oggOpus';
import type { Recording } from '~/core/device/microphone';
import { toOggOpus } from '~/core/device/oggOpus';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import { queryClient } from '~/core/query/queryClient';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { asr } from './asr';
import { queryNLSToken } from './nlsToken';
import { speechRecognize, type SpeechState } from './speechRecognize';

jest.mock('~/core/device/sendBody');

const backEnd = startLocalBackEnd();

/** An element of a WebM file; a browser leaves the length of the large ones open. */
const element = (id: number[], content: number[], open = false) => [
  ...id,
  ...(open ? [0x01, 255, 255, 255, 255, 255, 255, 255] : [0x40 | (content.length >> 8), content.length & 255]),
  ...content,
];
const ascii = (text: string) => [...Buffer.from(text)];

/** As a browser records it: packets of 60 ms, each longer than one length byte tells. */
function recordWebM(packets: number) {
  const head = element([0x63, 0xa2], [...ascii('OpusHead'), 1, 1, 0, 0, 0x80, 0xbb, 0, 0, 0, 0, 0]);
  const tracks = element([0x16, 0x54, 0xae, 0x6b], element([0xae], [...element([0xd7], [1]), ...head]));
  // One leading byte and 299 sevens make a packet of 300 bytes, which Ogg has to write as 255 +
  // 45. With the four bytes before it the content is 304 long, so element() writes the length as
  // 0x41, 48.
  const block = element([0xa3], [0x81, 0, 0, 0x80, 3 << 3, ...Array<number>(299).fill(7)]);
  const cluster = element(
    [0x1f, 0x43, 0xb6, 0x75],
    [...element([0xe7], [0]), ...Array.from({ length: packets }, () => block).flat()],
    true,
  );
  const segment = element([0x18, 0x53, 0x80, 0x67], [...element([0xec], [0, 0]), ...tracks, ...cluster], true);
  return Uint8Array.from([...element([0x1a, 0x45, 0xdf, 0xa3], ascii('webm')), ...segment]);
}

/**
 * asr() takes the address of a file and not bytes, so the converted sound is written to a new
 * directory for each call.
 */
async function record(packets: number) {
  const file = join(await mkdtemp(join(tmpdir(), 'speech-')), 'speech.ogg');
  await writeFile(file, Buffer.concat(toOggOpus(recordWebM(packets))));
  return pathToFileURL(file).href;
}

test("a browser's recording becomes an Ogg file of the same length", () => {
  // 100 packets of 60 ms are 6 seconds.
  expect(secondsOfSpeech(Buffer.concat(toOggOpus(recordWebM(100))))).toBeCloseTo(6);
  expect(() => toOggOpus(Uint8Array.from([1, 2, 3]))).toThrow('no Opus sound');
});

describe('the speech service', () => {
  // left_out is there to be dropped: the query compared below must not name it.
  const params = { sample_rate: 16000, format: 'OPUS', enable_voice_detection: true, left_out: undefined };
  const token = async () => (await queryClient.fetchQuery(queryNLSToken())).token;
  beforeEach(() => backEnd.signIn());
  afterEach(() => queryClient.clear());

  test('hears what was said, and nothing in a moment of silence', async () => {
    await expect(asr({ ...params, token: await token(), uri: await record(20) })).resolves.toBe('配电房');
    // Two packets are 0.12 seconds, which the back end takes for silence; the 20 above are 1.2
    // seconds.
    await expect(asr({ ...params, token: await token(), uri: await record(2) })).resolves.toBe('');
    const asked = decodeURIComponent(backEnd.sent.find(({ line }) => line.includes('asr'))?.line ?? '');
    expect(asked.split('?').at(-1)).toBe('appkey=FAKENLSAPPKEY000&sample_rate=16000&format=OPUS&enable_voice_detection=true');
  });

  test('says why it hears nothing', async () => {
    const uri = await record(20);
    await expect(asr({ ...params, token: 'old', uri })).rejects.toThrow(/^ASR response with status 403, .*token is invalid/);
    // The body lacks a message, so the error must end right after "message: ", which the $ in the
    // pattern holds it to.
    await backEnd.fail({ match: 'asr', reply: { result: '', status: 1 }, times: 1 });
    await expect(asr({ ...params, token: await token(), uri })).rejects.toThrow(/^ASR failed with status 1, message: $/);
  });

  test('gives a new token when the last one has expired', async () => {
    const first = await token();
    expect(await token()).toBe(first);
    // An expiry before the time of storing makes the stale time negative, so the next fetch asks
    // the server and does not use the cache.
    queryClient.setQueryData(queryNLSToken().queryKey, { token: first, expireTime: Date.now() - 1 });
    expect(await token()).not.toBe(first);
  });
});

describe('a hold of the microphone bar', () => {
  const states: SpeechState[] = [];
  const [recognize, onSuccess, onError, stop] = [jest.fn(), jest.fn(), jest.fn(), jest.fn()];
  // Filled by record() with the ends of its promises, so that a test can settle them when it
  // likes.
  const recorder = {} as Record<'start' | 'finish' | 'refuse' | 'break', (value?: unknown) => void>;
  const settle = (time = 0) => jest.advanceTimersByTimeAsync(time);

  // Two promises stand for two moments: the outer one for the recorder having started or been
  // refused, the file for the recording having ended or broken off. Unless a test resets it,
  // stop() delivers the file at once.
  const record = () => {
    const file = new Promise<string>((resolve, reject) => {
      stop.mockImplementation(() => resolve('file:///speech'));
      Object.assign(recorder, { finish: resolve, break: reject });
    });
    return new Promise<Recording>((resolve, reject) => {
      Object.assign(recorder, { start: () => resolve({ file, stop, level: () => 0 }), refuse: reject });
    });
  };
  // Repeats are left out, so the lists below show changes only.
  const onChange = (state: SpeechState) => states.at(-1) !== state && states.push(state);
  // One bar serves all the tests, which is why each starts with emptied mocks and ends with a
  // cancel.
  const bar = speechRecognize({ record, recognize, onChange, onSuccess, onError });

  beforeEach(() => {
    // Must come before bar.start(), or the time limit of the hold would run on the real clock.
    jest.useFakeTimers();
    // Emptied in place, because onChange holds on to this very array.
    states.length = 0;
    for (const mock of [recognize, onSuccess, onError, stop]) mock.mockReset();
    recognize.mockResolvedValue('配电房');
    void bar.start({ a: 1 });
  });
  afterEach(() => {
    bar.cancel();
    jest.useRealTimers();
  });
  // Lets the recorder start and the promises waiting for it run, without moving the clock.
  const speak = async () => {
    recorder.start();
    await settle();
  };

  test('becomes text when it ends', async () => {
    await speak();
    bar.slide(true);
    bar.slide(false);
    bar.stop();
    await settle();
    expect(recognize).toHaveBeenCalledWith('file:///speech', { a: 1 }, expect.anything());
    expect(onSuccess).toHaveBeenCalledWith('配电房');
    expect(states).toEqual(['running', 'cancelling', 'running', 'waiting', 'recognizing', 'idle']);
  });

  test('that ends before the recorder has started leaves nothing behind', async () => {
    bar.stop();
    await speak();
    expect(states).toEqual(['running', 'idle']);
    // The recorder comes up after the finger has gone, and still has to be stopped.
    expect(stop).toHaveBeenCalled();
    expect([recognize, onSuccess, onError].flatMap(mock => mock.mock.calls)).toEqual([]);
  });

  test('lasts 55 seconds at most, and can still be cancelled then', async () => {
    await speak();
    // Also removes what record() gave stop() to do, so the file stays pending and the hold remains
    // in "waiting" until finish() is called.
    stop.mockReset();
    await settle(54_999);
    expect(stop).not.toHaveBeenCalled();
    await settle(1);
    expect(stop).toHaveBeenCalledTimes(1);
    // Past the limit the finger has no more say: neither the slide nor the release may add a
    // state.
    bar.slide(true);
    bar.stop();
    expect(states).toEqual(['running', 'waiting']);
    bar.cancel();
    // The file arrives after the cancel and must not be sent for recognition.
    recorder.finish('file:///speech');
    await settle();
    expect(recognize).not.toHaveBeenCalled();
  });

  test('gives up the recognition of the last one', async () => {
    let answer = (_text: string) => {};
    recognize.mockReturnValueOnce(new Promise(resolve => (answer = resolve)));
    await speak();
    bar.stop();
    await settle();
    // A new hold begins while the first answer is still pending; that answer then comes late and
    // must neither report a text nor end the new hold.
    void bar.start({});
    answer('too late');
    await speak();
    expect(onSuccess).not.toHaveBeenCalled();
    expect(states.at(-1)).toBe('running');
  });

  test.each([
    ['请授予录音权限', 'refuse', new UserAccessibleError('请授予录音权限')],
    ['启动录音失败', 'refuse', new Error('no recorder')],
    ['录音失败', 'break', new Error('interrupted')],
    ['识别失败', 'recognize', new Error('ASR failed')],
  ] as const)('that fails says so once: %s', async (message, when, error) => {
    if (when === 'recognize') recognize.mockRejectedValue(error);
    // The promise is settled by this, so the start() inside speak() changes nothing any more.
    if (when === 'refuse') recorder.refuse(error);
    await speak();
    if (when === 'break') recorder.break(error);
    bar.stop();
    await settle();
    // Compares the whole list of calls, so a second notice from the bar.stop() that follows the
    // failure would show. Only the UserAccessibleError keeps its own text; the others get the
    // message of the stage they failed in.
    expect(onError.mock.calls).toEqual([[message]]);
    expect(states.at(-1)).toBe('idle');
  });
});
