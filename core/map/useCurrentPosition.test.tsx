import { router } from 'expo-router';
import { screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { getPosition } from '~/core/device/position';
import { stackLayout } from '~/core/navigation/layouts';
import { draw, settle } from '~/core/testing/draw';
import { putAway } from '~/core/testing/putAway';
import { delay } from '~/core/tools/basics';

import { findAwaitedPosition, useCurrentPosition } from './useCurrentPosition';

jest.mock('~/core/device/position', () => ({ getPosition: jest.fn() }));

const MINUTE = 60_000;
const ask = jest.mocked(getPosition);

/** The phone is carried there, and satellites take so many milliseconds to tell. */
const carryTo = (latitude: number, time = 0) =>
  ask.mockImplementation(async ({ enableHighAccuracy } = {}) => {
    if (enableHighAccuracy) await delay(time);
    return { coords: { latitude, longitude: 120 } } as never;
  });

function timesAsked() {
  const times = ask.mock.calls.length;
  ask.mockClear();
  return times;
}

const bySatellites = { enableHighAccuracy: true };
const Here = () => <Text aria-label="here">{String(useCurrentPosition(true, bySatellites).data?.coords.latitude)}</Text>;
const shown = () => screen.getByLabelText('here').props.children;
const open = () => draw({ _layout: stackLayout({}), index: Here, Above: () => null });

test('a place is asked for in front alone, each minute, and stays the same while it only wavers', async () => {
  carryTo(31);
  await open();
  const first = shown();
  expect([first, timesAsked()]).toEqual([expect.stringMatching(/^30.99/), 1]);
  carryTo(31.0001);
  await settle(undefined, MINUTE);
  expect([shown(), timesAsked()]).toEqual([first, 1]);
  carryTo(32);
  await settle(undefined, MINUTE);
  expect([shown(), timesAsked()]).toEqual([expect.stringMatching(/^31.99/), 1]);

  await settle(() => router.push('/Above'), 1000);
  await settle(undefined, 5 * MINUTE);
  await putAway(5 * MINUTE);
  expect(timesAsked()).toBe(0);
  await settle(router.back, 1000);
  expect(timesAsked()).toBe(1);
});

test.each([
  ['the new one', 2000, 2000],
  ['a rough one where satellites are silent', MINUTE, 3000],
])('a place counts for nothing after a pause, and a write waits for %s', async (_, time, wait) => {
  carryTo(31);
  await open();
  expect(await findAwaitedPosition()).toBeUndefined();
  carryTo(32, time);
  await putAway(5 * MINUTE);
  expect(shown()).toBe('undefined');
  const found = jest.fn();
  void findAwaitedPosition().then(found);
  await settle(undefined, wait - 500);
  expect(found).not.toHaveBeenCalled();
  await settle(undefined, 600);
  expect(found.mock.calls).toMatchObject([[{ coords: { latitude: expect.closeTo(32, 1) } }]]);
});
