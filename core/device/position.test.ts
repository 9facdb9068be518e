/*
 * Checks which position `getPosition` settles on, and when, against a mocked geolocation library.
 * The first table gives the second at which satellites and network answer, and runs on fake timers
 * to find the outcome and its exact moment. The second checks how old a remembered position may
 * be.
 */
import Geolocation from '@react-native-community/geolocation';
import { PermissionsAndroid } from 'react-native';

import { getPosition } from './position';

// `setRNConfiguration` must be mocked too, because `position.ts` calls it while it loads.
jest.mock('@react-native-community/geolocation', () => ({ getCurrentPosition: jest.fn(), setRNConfiguration: jest.fn() }));

afterEach(() => jest.useRealTimers());

/**
 * In seconds, like the table. A source that is `undefined` stays silent until this limit and then
 * fails, while 'off' fails at once. With silent satellites and a network answer after 1 s, the
 * result still comes at 15 s, when the wait for satellites ends.
 */
const LIMIT = 30;

// prettier-ignore
test.each([
  // in the open
  { satellites: 3, network: 1, found: 'satellites', after: 3 },
  // indoors, and later under the sky again
  { satellites: undefined, network: 1, found: 'network', after: 15 },
  { satellites: 20, network: undefined, found: 'satellites', after: 20 },
  { satellites: undefined, network: 22, found: 'network', after: 22 },
  { satellites: undefined, network: undefined, found: 'no answer', after: 30 },
  // with the satellites switched off
  { satellites: 'off', network: 2, found: 'network', after: 2 },
  { satellites: 'off', network: 'off', found: 'off', after: 0 },
  // with the rough location alone
  { satellites: 1, network: 2, found: 'network', after: 2, isRough: true },
])('$satellites, $network: $found after $after s', async ({ satellites, network, found, after, isRough = false }) => {
  jest.useFakeTimers();
  // `getPosition` checks the fine location first; when that is refused, it asks the network alone,
  // so satellites ready after 1 s go unused in the last row.
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(!isRough);
  jest.mocked(Geolocation.getCurrentPosition).mockImplementation((resolve, reject, options) => {
    const answer = options?.enableHighAccuracy ? satellites : network;
    const fail = (message: string) => reject!({ message } as never);
    if (answer === 'off') fail(answer);
    else if (answer === undefined) setTimeout(() => fail('no answer'), options!.timeout);
    else setTimeout(() => resolve((options?.enableHighAccuracy ? 'satellites' : 'network') as never), Number(answer) * 1000);
  });

  let outcome: unknown;
  // Keeps the first outcome only, and turns an error into its message so that failures compare
  // like positions.
  const note = (value: unknown) => (outcome ??= value instanceof Error ? value.message : value);
  getPosition({ enableHighAccuracy: true, timeout: LIMIT * 1000 }).then(note, note);
  // Stops one millisecond short to prove that nothing has come yet, then takes the last step. With
  // `after` at 0 the outcome may already be there, so that check is skipped.
  await jest.advanceTimersByTimeAsync(Math.max(0, after * 1000 - 1));
  if (after) expect(outcome).toBeUndefined();
  await jest.advanceTimersByTimeAsync(1);
  expect(outcome).toBe(found);
});

// The mock remembers a position two minutes old. The default age of one minute rejects it, also
// when only a timeout is given; ten minutes accept it. Without any `maximumAge` the mock would
// return the remembered one, so the default must reach the library.
test.each([
  [undefined, 'found now'],
  [{ timeout: 1000 }, 'found now'],
  [{ maximumAge: 600_000 }, 'remembered'],
])('with %j a position that the phone remembers for two minutes is %s', async (options, found) => {
  jest
    .mocked(Geolocation.getCurrentPosition)
    .mockImplementation((resolve, _reject, { maximumAge = Infinity } = {}) =>
      resolve((maximumAge < 120_000 ? 'found now' : 'remembered') as never),
    );
  expect(await getPosition(options)).toBe(found);
});
