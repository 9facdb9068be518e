/*
 * Tests the hooks and wrappers that tie components to the store, to sagas, to loading, to routes
 * and to the stored slices, and a few small helpers besides. Most tests that need a store share
 * one with a single number in it; `level` outlives each test, so those that watch it set it first.
 * Time is faked throughout, and `pass` moves it on inside `act`, so that promises, sagas and
 * renders settle before the next expectation. `wait` serves as the long-running task whose end or
 * cancelling can be observed.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { NavigationRouteContext } from 'expo-router/react-navigation';
import { createRef, type PropsWithChildren } from 'react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { delay } from 'typed-redux-saga';

import { Provider as KitProvider } from '~/core/kit/Provider';
import { isValidPhone, selectMapper } from '~/core/tools/basics';
import { useChangeEffect, useControlledState, useFunc } from '~/core/tools/reactHooks';

import type { RootState } from './AppStore';
import { configStore } from './configStore';
import { useReaction } from './hooks';
import { Initialize, type InitializeApi, useInitialize, useWithInitialize, withInitialize } from './Initialize';
import { mapNavigation } from './mapNavigation';
import { useSagaTask, useSagaTaskRunning, useSagaWatcher, watchStateChange } from './tasks';
import { withPersistGate } from './withPersistGate';

const { reducer, actions } = createSlice({
  name: 'level',
  initialState: 0,
  reducers: { set: (_, { payload }: PayloadAction<number>) => payload },
});
const store = configStore([{ namespace: 'level', reducer, ofUser: false }]);
/**
 * `RootState` does not declare `level`, hence the cast. Being one fixed function also matters:
 * `useReaction` has its selector among the dependencies of its effect, and would subscribe anew
 * for a new one.
 */
const levelOf = (state: RootState) => (state as RootState & { level: number }).level;
const set = (level: number) => act(() => void store.dispatch(actions.set(level)));

const wrapper = ({ children }: PropsWithChildren) => (
  <Provider store={store}>
    <KitProvider>{children}</KitProvider>
  </Provider>
);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());
/**
 * Even 0 milliseconds have an effect: timers already due fire and pending promises settle. Tests
 * use that to reach the next turn.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

/**
 * A task cancelled during the delay never gets to `ended`, so the calls of `ended` list just the
 * runs that went through.
 */
function* wait(milliseconds: number, ended?: (milliseconds: number) => void) {
  yield* delay(milliseconds);
  ended?.(milliseconds);
  return milliseconds;
}

describe('task handles', () => {
  const mount = () =>
    renderHook(
      () => {
        const task = useSagaTask();
        return { task, isRunning: useSagaTaskRunning(task) };
      },
      { wrapper },
    );

  it('run one task at a time, and cancel the one before on the next turn', async () => {
    const { result, unmount } = mount();
    const { task } = result.current;
    expect([task.current, task.isRunning(), result.current.isRunning]).toEqual([undefined, false, false]);
    const first = await act(async () => task.run(wait, 100));
    const second = await act(async () => task.run(wait, 200));
    // Starting the second task does not cancel the first at once: both still run, though `current`
    // already names the second. The cancelling shows only after the turn that follows.
    expect([first.isRunning(), second.isRunning(), task.current === second]).toEqual([true, true, true]);
    await pass();
    expect([first.isCancelled(), result.current.isRunning]).toEqual([true, true]);
    await pass(200);
    expect([second.isRunning(), result.current.isRunning]).toEqual([false, false]);

    // None of the 100 milliseconds pass before the check below, so the task cannot have ended by
    // itself; unmounting is what stopped it.
    const last = await act(async () => task.run(wait, 100));
    unmount();
    await pass();
    expect(last.isCancelled()).toBe(true);
  });

  it('stop showing progress when a task that ends at once replaces a running one', async () => {
    const { result } = mount();
    await act(async () => void result.current.task.run(wait, 100));
    expect(result.current.isRunning).toBe(true);
    // An empty generator has nothing to wait for, so its task is over as soon as it starts. The
    // progress shown for the replaced task must go although the new one has no running time of its
    // own.
    await act(async () => void result.current.task.run(function* () {}));
    await pass(100);
    expect(result.current.isRunning).toBe(false);
  });

  it('start again when an argument changes', async () => {
    const ended = jest.fn();
    const { rerender } = renderHook(({ time }: { time: number }) => useSagaWatcher(wait, time, ended), {
      wrapper,
      initialProps: { time: 50 },
    });
    await pass(30);
    // The same argument must not start the task again. It began at 0 and ends at 50, within the
    // next 30 milliseconds; restarted at 30, it would be replaced at 60 and `[50]` would be
    // missing.
    rerender({ time: 50 });
    await pass(30);
    rerender({ time: 70 });
    await pass(30);
    // The wait of 70 has had only 30 milliseconds when 80 replaces it, so it never reports its
    // end.
    rerender({ time: 80 });
    await pass(100);
    expect(ended.mock.calls).toEqual([[50], [80]]);
  });

  it('watch a selected value', () => {
    const changed = jest.fn();
    set(1);
    const { unmount } = renderHook(() => useSagaWatcher(watchStateChange<number>, levelOf, changed), { wrapper });
    // The value 1 found at the start is not reported, nor is the repeated 2. Each call gets the
    // new value first, then the one before.
    for (const level of [2, 2, 3]) set(level);
    unmount();
    expect(changed.mock.calls).toEqual([
      [2, 1],
      [3, 2],
    ]);
  });
});

describe('initialising', () => {
  it('records only what its current run brings', async () => {
    let filter = 'old';
    const load = () => {
      // Fixed at the call, so each run answers for the filter it began with, even after `filter`
      // has changed.
      const asked = filter;
      // Answers in the very turn in which the run is replaced.
      return new Promise<string>(resolve => setTimeout(() => resolve(asked), asked === 'old' ? 0 : 50));
    };
    const { result } = renderHook(() => useInitialize(load), { wrapper });
    filter = 'new';
    // Advancing without awaiting resolves the first promise, but what waits for it has not run
    // yet. `reset` gets in before that, so "old" arrives for a run that is already replaced and
    // must not be recorded.
    jest.advanceTimersByTime(0);
    await act(async () => result.current[1].reset());
    expect(result.current[0]).toMatchObject({ status: 'initializing', initialized: false });
    await pass(50);
    expect(result.current[0]).toMatchObject({ status: 'success', data: 'new' });
  });

  it('keeps the data through a failed refresh, until a reset', async () => {
    // One outcome for each call, in this order. `false` counts as a failure as well, but one that
    // brings no error.
    const outcomes: (string | false | Error)[] = ['data', new Error('offline'), false, 'again'];
    const load = jest.fn(async () => {
      const outcome = outcomes.shift()!;
      await new Promise(resolve => setTimeout(resolve, 10));
      if (outcome instanceof Error) throw outcome;
      return outcome;
    });
    const { result } = renderHook(() => useInitialize(load), { wrapper });
    const [, api] = result.current;
    // Takes the status right after the call, while the load still has its 10 milliseconds to go,
    // and the whole state once it is through.
    const step = async (act_: () => void) => {
      act(act_);
      const { status } = result.current[0];
      await pass(10);
      return [status, result.current[0]] as const;
    };

    // The first load is still under way, so this refresh must not start a second one, which would
    // use up the next outcome.
    act(() => api.refresh());
    await pass(10);
    expect(load).toHaveBeenCalledTimes(1);
    expect(result.current[0]).toEqual({ status: 'success', initialized: true, data: 'data', loading: false });
    expect(await step(() => api.refresh())).toMatchObject([
      'refreshing',
      { status: 'fail', data: 'data', initialized: true, error: { message: 'offline' } },
    ]);
    expect(await step(() => api.reset())).toEqual(['initializing', { status: 'fail', initialized: false, loading: false }]);
    // The failed load after the reset left no data to keep, so this refresh shows as
    // "initializing" and not as "refreshing".
    expect(await step(() => api.refresh())).toMatchObject(['initializing', { status: 'success', data: 'again' }]);
  });

  it('shows a screen once it can, and until then a way on', async () => {
    let works = false;
    // Yields `false` until `works` is set, which counts as a failed load. The retry calls the
    // function again, and it then finds the new value.
    const Screen = withInitialize(async () => works && 'ready')(function Station({ name }: { name: string }) {
      return <Text>{`${name} ${useWithInitialize<string>()[0].data}`}</Text>;
    });
    expect(Screen.displayName).toBe('Initialize-Station');
    render(<Screen name="One" />, { wrapper });
    await pass();
    // `getByText` throws when the text is absent, so the bare call is itself the check.
    screen.getByText('加载失败');
    works = true;
    fireEvent.press(screen.getByText('重试'));
    await pass();
    screen.getByText('One ready');
  });

  it('draws what its children make of the state', async () => {
    const api = createRef<InitializeApi>();
    render(
      <Initialize ref={api} init={() => 7}>
        {({ initialized, data }) => initialized && <Text>{data}</Text>}
      </Initialize>,
      { wrapper },
    );
    // No time has to pass: `init` returns a plain value instead of a promise, and the state is
    // ready when `render` returns.
    screen.getByText('7');
    expect(api.current).toEqual({ refresh: expect.any(Function), reset: expect.any(Function) });
  });
});

describe('screens', () => {
  const Screen = Object.assign(({ name, mode }: { name: string; mode: string }) => <Text>{`${name} ${mode}`}</Text>, {
    navigationOptions: { title: 'Station' },
  });

  it('get the parameters of their route, unless given others', () => {
    const Mapped = mapNavigation(Screen);
    expect(Mapped.navigationOptions).toBe(Screen.navigationOptions);
    // The route holds both parameters, but `mode` is also given directly. "One given" thus shows
    // `name` filled in from the route and `mode` overridden.
    const route = { key: 'Station', name: 'Station', params: { name: 'One', mode: 'route' } };
    render(
      <NavigationRouteContext value={route}>
        <Mapped mode="given" />
      </NavigationRouteContext>,
    );
    screen.getByText('One given');
  });

  it('wait for the stored slices', async () => {
    // A store of its own, since the shared one may have its slices back by now and the gate has to
    // be seen closed first.
    const { persistor } = configStore([{ namespace: 'level', reducer, ofUser: false }]);
    const Gated = withPersistGate(Screen, persistor);
    render(<Gated name="One" mode="two" />);
    expect(screen.queryByText('One two')).toBeNull();
    await pass();
    screen.getByText('One two');
  });
});

describe('hooks', () => {
  it('react to a selected value, and clean up before the next', () => {
    const seen: string[] = [];
    const react = (level: number) => {
      seen.push(`on ${level}`);
      return () => void seen.push(`off ${level}`);
    };
    set(1);
    const { unmount } = renderHook(() => useReaction(levelOf, react, { fireImmediately: true }), { wrapper });
    // The first 1 equals the value already reacted to and does nothing; 2 cleans up after 1 and
    // reacts; the second 2 is ignored. Unmounting cleans up after 2, and the 3 set later goes
    // unseen.
    for (const level of [1, 2, 2]) set(level);
    unmount();
    set(3);
    expect(seen).toEqual(['on 1', 'off 1', 'on 2', 'off 2']);
  });

  it('run an effect for changes only', () => {
    const effect = jest.fn();
    const { rerender } = renderHook(({ deps }: { deps: unknown[] }) => useChangeEffect(effect, deps), { initialProps: { deps: [1, 'a'] } });
    // Two of these count: "a" turning into "b", and the list getting shorter. The mount and the
    // two repeated lists do not.
    for (const deps of [[1, 'a'], [1, 'b'], [1, 'b'], [1]]) rerender({ deps });
    expect(effect).toHaveBeenCalledTimes(2);
  });

  it('keep one function that calls the newest', () => {
    const { result, rerender } = renderHook(({ by }: { by: number }) => useFunc((value: number) => value * by), {
      initialProps: { by: 2 },
    });
    const first = result.current;
    rerender({ by: 3 });
    expect(result.current).toBe(first);
    // `first` dates from the render with 2, yet multiplies by 3: 6, not 4.
    expect(first(2)).toBe(6);
  });

  // The second number is what is drawn right after the update from 1 to 2. A controlled state
  // still shows 1 then, and shows 2 only with the next render.
  it.each([
    [false, 2],
    [true, 1],
  ])('hold a state that may be controlled: %s', (controlled, drawn) => {
    const { result, rerender } = renderHook(() => useControlledState(controlled, () => 1));
    act(() => result.current[1](old => old + 1));
    expect(result.current[0]).toBe(drawn);
    rerender({});
    expect(result.current[0]).toBe(2);
  });
});

it('looks up what a code stands for', () => {
  const map = { 0: '正常', 1: '故障' };
  const withDefault = { ...map, [selectMapper.Default]: '未知' };
  expect([selectMapper(map, '0'), selectMapper(map, 2), selectMapper(map)]).toEqual(['正常', undefined, undefined]);
  // Every plain object inherits `toString`; getting the default for it shows that inherited names
  // do not count as codes.
  expect([selectMapper(withDefault, 1), selectMapper(withDefault, 'toString'), selectMapper(withDefault)]).toEqual([
    '故障',
    '未知',
    '未知',
  ]);
});

// Each wrong row breaks one thing: ten digits, twelve digits, a leading 0, and a space in place of
// the first digit, which keeps the length at eleven.
it.each([
  ['13800000000', true],
  ['1380000000', false],
  ['138000000000', false],
  ['03800000000', false],
  [' 3800000000', false],
])('tells whether %s is a mobile number', (text, valid) => expect(isValidPhone(text)).toBe(valid));
