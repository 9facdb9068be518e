/*
 * Drives the analysis hooks through a source whose loads settle only when a test says so. Each
 * load started is recorded in `loads`, in order, and its index there is how a test answers it,
 * fails it or looks at its signal. Inputs change through `rerender`, and `after` lets the outcome
 * reach the hook before anything is expected of it. Fake timers, an empty `loads` and a cleared
 * query cache keep the tests apart.
 */
import { skipToken, type SkipToken } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';

import { catchUp } from '~/core/device/returns';
import { queryClient, QueryProvider } from '~/core/query/queryClient';

import { useAnalysis, type AnalysisSettings } from './useAnalysis';
import { useHeldAnalysis } from './useHeldAnalysis';

let loads: { unit: string; signal: AbortSignal; answer: () => void; fail: () => void }[] = [];

const source = {
  name: 'use',
  // The signal is recorded but not obeyed, so a cancelled load can still answer late.
  load: ({ unit }: { unit: string }, { signal }: { signal: AbortSignal }) =>
    new Promise<string>((resolve, reject) => {
      loads.push({ unit, signal, answer: () => resolve(`${unit}的电量`), fail: () => reject(new Error('失败')) });
    }),
};

type Props = AnalysisSettings & { unit: string | SkipToken };

const open = (initialProps: Props) =>
  renderHook(({ unit, ...settings }: Props) => useAnalysis(source, unit === skipToken ? unit : { unit }, settings), {
    initialProps,
    wrapper: QueryProvider,
  });

/**
 * Runs a step inside `act` and moves the fake clock on by 10 ms, so that promises and the query's
 * notices are through before the next expectation.
 */
const after = (run?: () => unknown) =>
  act(async () => {
    run?.();
    await jest.advanceTimersByTimeAsync(10);
  });

beforeEach(() => {
  jest.useFakeTimers();
  loads = [];
});
afterEach(() => queryClient.clear());

it('loads once for each change, shares the load, lets the newest win and cancels on leaving', async () => {
  const [one, other] = [open({ unit: '甲' }), open({ unit: '甲' })];
  one.rerender({ unit: '甲' });
  // The load of 甲 goes on here, since `one` still watches it; the change to 乙 leaves it without a
  // watcher and cancels it.
  other.unmount();
  one.rerender({ unit: '乙' });
  await after(loads[1]!.answer);
  // The cancelled 甲 answers after 乙 and must not take its place.
  await after(loads[0]!.answer);
  expect(one.result.current).toMatchObject({ data: '乙的电量', loading: false });

  one.rerender({ unit: '丙' });
  expect(one.result.current).toMatchObject({ data: undefined, loading: true });
  one.unmount();
  expect(loads.map(({ unit, signal }) => [unit, signal.aborted])).toEqual([
    ['甲', true],
    ['乙', false],
    ['丙', true],
  ]);
});

it('marks a kept result as failed, tells of each failure once, and recovers', async () => {
  const settings = { keepsResult: true, onError: jest.fn() };
  const { result, rerender } = open({ unit: '甲', ...settings });
  await after(loads[0]!.answer);
  rerender({ unit: '乙', ...settings });
  await after(loads[1]!.fail);
  // The same failure rendered again must not be reported again; the two calls counted below are
  // the failures of loads 1 and 2.
  rerender({ unit: '乙', ...settings });
  expect(result.current).toMatchObject({ data: '甲的电量', failed: true });
  await after(result.current.retry);
  await after(loads[2]!.fail);
  expect(settings.onError).toHaveBeenCalledTimes(2);

  await after(result.current.retry);
  await after(loads[3]!.answer);
  // A refresh that fails leaves a result that is still that of the inputs.
  await after(result.current.retry);
  await after(loads[4]!.fail);
  expect(result.current).toMatchObject({ data: '乙的电量', failed: false });
  // Even with `keepsResult` a former result shows only during a wait or after a failure, and
  // without inputs there is neither.
  rerender({ unit: skipToken, ...settings });
  expect(result.current).toMatchObject({ data: undefined, loading: false, failed: false });
});

it('asks nothing while a list behind its inputs loads or has failed, and tries that list again', () => {
  const { result, rerender } = open({ unit: '甲', waitsFor: [{ loading: true }] });
  expect(result.current).toMatchObject({ loading: true, failed: false });
  const retry = jest.fn();
  rerender({ unit: '甲', waitsFor: [{ failed: true, retry }] });
  expect(result.current).toMatchObject({ loading: false, failed: true });
  // With a failed list in the way, retry goes to that list and starts no load of its own.
  result.current.retry();
  expect([retry.mock.calls.length, loads.length]).toEqual([1, 0]);
  rerender({ unit: '甲', waitsFor: [{}] });
  expect(loads).toHaveLength(1);
});

it('holds the result of each input until its user was away, and then shows it until the new one has come', async () => {
  const { result, rerender } = renderHook(({ unit }: { unit: string }) => useHeldAnalysis(source, { unit }), {
    initialProps: { unit: '甲' },
    wrapper: QueryProvider,
  });
  await after(loads[0]!.answer);
  rerender({ unit: '乙' });
  await after(loads[1]!.answer);
  rerender({ unit: '甲' });
  // Coming back to 甲 finds its result held; only the catch-up makes it out of date and starts the
  // third load.
  await after(catchUp);
  expect(loads.map(({ unit }) => unit)).toEqual(['甲', '乙', '甲']);
  expect(result.current).toMatchObject(['甲的电量', { loading: true }]);
  await after(loads[2]!.answer);
  expect(result.current).toMatchObject(['甲的电量', { loading: false }]);
  // 乙 is out of date as well, but is not loaded until it is shown again.
  expect(loads).toHaveLength(3);
});
