/*
 * Runs the async helpers against one real store, with loads that hang until a test answers them.
 * `ask` parks the resolver of a call under its argument and `answer` fetches it, so a test decides
 * when and in which order runs end. The store lives as long as the file: records and log entries
 * of one test are still there in the next, so `logged` cuts off what was there before.
 */
import { createSlice } from '@reduxjs/toolkit';
import { delay } from 'typed-redux-saga';

import { isErrorNotified } from '~/core/errors/errorWording';
import { setLoginToken } from '~/core/login/loginToken';

import type { RootState } from './AppStore';
import { hash } from './asyncKey';
import { async2, AsyncSelectors, createAppAsyncThunk } from './asyncThunk';
import { asyncReducer, asyncSaga, AsyncSelector, asyncTask2Promise, asyncTask2Saga, asyncThunkActionCreator } from './asyncTracking';
import { configStore } from './configStore';
import { resetReducer } from './resetReducer';
import { createThunkAction, type LoadState, syncState } from './thunkAction';

/**
 * `log` writes down the types that begin with `code/` or `async/`; a thunk under test needs one of
 * these prefixes to show up there.
 */
const store = configStore([
  { namespace: 'async', reducer: asyncReducer, ofUser: false },
  { namespace: 'async2', reducer: async2, ofUser: false },
  { namespace: 'log', reducer: (log: string[] = [], { type }) => (/^(code|async)\//.test(type) ? [...log, type] : log), ofUser: false },
]);
const state = () => store.getState() as RootState & { log: string[] };
const logged = async (act: () => unknown) => {
  const before = state().log.length;
  await act();
  return state().log.slice(before);
};

/** Calls wait until the test answers them by their argument. */
const answers = new Map<string, { resolve(value?: string): void; reject(error: unknown): void }>();
/**
 * A second call with the same argument replaces the entry, after which `answer` no longer reaches
 * the first call.
 */
const ask = (arg: string) => new Promise<string | undefined>((resolve, reject) => answers.set(arg, { resolve, reject }));
const answer = (arg: string) => answers.get(arg)!;

describe('async thunks', () => {
  const load = createAppAsyncThunk('code/load', ask, {
    condition: (arg, { getState }) => !AsyncSelectors.isActionPending(getState(), 'code/load', arg),
  });
  const isPending = (filter?: string | ((arg: string) => boolean)) => AsyncSelectors.isActionPending(state(), load, filter);

  it('are pending by argument, and skip a call that runs already', async () => {
    const [one, two] = [store.dispatch(load('A')), store.dispatch(load('B'))];
    // The condition finds `A` pending, so nothing is dispatched and `ask` is not called:
    // `answer('A')` still belongs to the first run.
    expect(await logged(() => store.dispatch(load('A')))).toEqual([]);
    expect([isPending(), isPending('A'), isPending(arg => arg > 'A'), isPending('C')]).toEqual([true, true, true, false]);
    answer('A').resolve();
    await one;
    expect([isPending(), isPending('A'), isPending('B')]).toEqual([true, false, true]);
    answer('B').resolve();
    await two;
    expect(isPending()).toBe(false);
  });

  it('leave no trace of their arguments, and one record at most, when they have ended', async () => {
    // Two failures in a row show that the record of the first goes when the second ends. The
    // argument is kept while pending and dropped at the end.
    for (const secret of ['password-1', 'password-2']) {
      const ended = store.dispatch(load(secret));
      answer(secret).reject(new Error('no'));
      await ended;
    }
    const record = state().async2.actions['code/load']!;
    expect(Object.values(record.requests)).toEqual([expect.objectContaining({ status: 'rejected' })]);
    expect(record.requests[record.lastRequestId]).toBeDefined();
    expect(JSON.stringify(state().async2)).not.toContain('password');
  });

  // In the second row the error's own `prettyMessage` wins over the derived one. In the third, the
  // code is no string and is left out like `response`, while the missing `prettyMessage` is
  // derived.
  it.each<[string, unknown, object]>([
    ['a text', 'refused', { message: 'refused' }],
    ['a text code', { code: '7003', prettyMessage: '已过期' }, { code: '7003', prettyMessage: '已过期' }],
    ['a number as code', { code: 500, message: 'Network Error', response: {} }, { message: 'Network Error', prettyMessage: '网络异常' }],
  ])('serialise %s', async (_, thrown, error) => {
    const ended = store.dispatch(load('X')).unwrap();
    answer('X').reject(thrown);
    await expect(ended).rejects.toEqual(error);
  });
});

describe('tracked loads', () => {
  const loadOrg = asyncThunkActionCreator(function loadOrg(id: string) {
    return () => ask(id);
  });
  // Runs share the key `both` whatever their argument, and a second one is not skipped, so the
  // pending count can reach 2.
  const both = asyncThunkActionCreator((id: string) => () => ask(id), { skipWhenPending: false, constantAsyncKey: 'both' });

  it('have keys that no text can forge', () => {
    const [record, twin] = [{}, {}];
    expect(hash([])).toBe('');
    expect(hash(['a', 1, true, null, undefined])).toBe('arg@"a"@1@true@null@undefined');
    // Quotes inside a text are escaped: the one text gives `arg@"a\"@\"b"`, the two give
    // `arg@"a"@"b"`.
    expect(hash(['a"@"b'])).not.toBe(hash(['a', 'b']));
    expect(hash([record])).toBe(hash([record]));
    expect(hash([record])).not.toBe(hash([twin]));
    expect(loadOrg.getAsyncKey('12')).toBe('arg@"loadOrg"@"12"');
  });

  it('run once at a time and keep the last failure', async () => {
    const running = store.dispatch(loadOrg('12'));
    expect(await logged(() => expect(store.dispatch(loadOrg('12'))).toBeUndefined())).toEqual([]);
    expect([loadOrg.isPending(state(), '12'), loadOrg.isPending(state(), '13')]).toEqual([true, false]);
    // Both waiters have to start while the run is pending, or they would end at once. Without
    // `rejectOnError` the promise resolves with `offline`; the strict task throws it.
    const waiting = asyncTask2Promise(store, loadOrg.getAsyncKey('12'));
    const strict = store.runSaga(asyncTask2Saga, loadOrg.getAsyncKey('12'), { rejectOnError: true }).toPromise();
    answer('12').reject('offline');
    await expect(running).rejects.toBe('offline');
    await expect(strict).rejects.toBe('offline');
    expect(await waiting).toBe('offline');
    expect(loadOrg.error(state(), '12')).toBe('offline');
  });

  it('stay pending until the last of several runs ends', async () => {
    const runs = [store.dispatch(both('one')), store.dispatch(both('two'))];
    answer('one').resolve();
    await runs[0];
    // Two starts and one end leave 2 - 1 = 1, so the key is still pending.
    expect(AsyncSelector.target(state(), 'both')).toMatchObject({ pending: true, pendingCount: 1 });
    answer('two').resolve('done');
    expect(await runs[1]).toBe('done');
    expect(AsyncSelector.target(state(), 'both')).toMatchObject({ pending: false, pendingCount: 0 });
  });

  it('track tasks, cancelled ones too', async () => {
    const wait = asyncSaga(
      function* wait(failure?: string) {
        yield* delay(1);
        if (failure) throw failure;
        return 'waited';
      },
      { swallowAsyncError: true },
    );
    expect(await logged(() => store.runSaga(wait).toPromise())).toEqual(['async/start', 'async/success']);
    expect(await logged(() => store.runSaga(wait, 'late').toPromise())).toEqual(['async/start', 'async/fail']);
    expect(wait.error(state(), 'late')).toBe('late');
    // `cancel` reaches the task inside its `delay`. The `finally` block then puts `async/cancel`,
    // whose payload has no error, and so wipes the `late` of the run before.
    expect(await logged(() => store.runSaga(wait, 'late').cancel())).toEqual(['async/start', 'async/cancel']);
    expect([wait.error(state(), 'late'), wait.isPending(state(), 'late')]).toEqual([undefined, false]);
  });
});

// A row gives a load, the type that ends it at the sign-in, and the types that a successful run
// logs after its start. The tracked load dispatches an action whose type is the answer, so
// `code/former` in the log would betray a former run that still reaches the store.
it.each([
  ['async thunks', createAppAsyncThunk('code/late', async (arg: string) => ask(arg)), 'code/late/rejected', ['code/late/fulfilled']],
  [
    'tracked loads',
    asyncThunkActionCreator((id: string) => dispatch => ask(id).then(type => dispatch({ type: type! }))),
    'async/fail',
    ['code/own', 'async/success'],
  ],
])('%s end in silence when somebody else signs in, and make room for the same load', async (_, load, end, success) => {
  // An async thunk resolves to its rejected action, while a tracked load rejects; the `catch`
  // gives both an `error` field to read.
  const run = () => Promise.resolve(store.dispatch(load('late'))).catch((error: unknown) => ({ error }));
  const former = run();
  // Taken now, because the second run puts its own entry under `late`.
  const { resolve: answerFormer } = answer('late');
  const ended = await logged(() => {
    setLoginToken('next');
    return former;
  });
  expect(ended).toEqual([end]);
  expect(isErrorNotified(((await former) as { error?: unknown }).error)).toBe(true);

  // Starts outside `logged`, so its pending or start action is not in the expected lists. It would
  // be skipped if the tracked load's former run still counted as pending.
  const own = run();
  const late = await logged(() => {
    answerFormer('code/former');
    // One timer turn lets the promise callbacks of the late answer run before the log is read.
    return new Promise(resolve => setTimeout(resolve));
  });
  expect(late).toEqual([]);
  const loaded = await logged(() => {
    answer('late').resolve('code/own');
    return own;
  });
  expect(loaded).toEqual(success);
});

describe('thunk actions', () => {
  const run = async (...[action, load]: Parameters<typeof createThunkAction>) => {
    const dispatch = jest.fn();
    await createThunkAction(action, load)(dispatch, state);
    return dispatch.mock.calls.map(([dispatched]) => dispatched);
  };

  it('tell when a load starts and how it ends', async () => {
    const steps = await run({ type: 'load' }, async () => ({ payload: [1, 2] }));
    expect(steps).toEqual([
      { type: 'load', loading: true },
      { type: 'load', payload: [1, 2] },
    ]);
    expect(steps.reduce<LoadState | undefined>(syncState, undefined)).toEqual({ loading: false, error: undefined });
    const failed = await run({ type: 'load' }, () => Promise.reject('offline'));
    expect(failed.reduce<LoadState | undefined>(syncState, undefined)).toEqual({ loading: false, error: 'offline' });
  });

  it('can be given up at either step', async () => {
    // Given up in the action creator, nothing is dispatched; given up in the load, the loading
    // action has already gone out, hence one. Another error from the creator rejects.
    expect(
      await run(
        (_dispatch, _state, cancel) => {
          throw cancel;
        },
        () => ({}),
      ),
    ).toEqual([]);
    expect(await run({ type: 'load' }, (_state, cancel) => Promise.reject(cancel))).toHaveLength(1);
    await expect(
      run(
        () => {
          throw new Error('broken');
        },
        () => ({}),
      ),
    ).rejects.toThrow('broken');
  });
});

it('resets slices at sign-out and when the cache is cleared', () => {
  const { reducer } = createSlice({ name: 'count', initialState: 0, reducers: {} });
  // The slice has no cases of its own, so 5 comes back unless the wrapper resets it to 0.
  const after = (type: string, options?: Parameters<typeof resetReducer>[1]) => resetReducer(reducer, options)(5, { type });
  expect([after('auth/logout'), after('settings/clear_cache'), after('other')]).toEqual([0, 0, 5]);
  expect([after('auth/logout', { onSignout: false }), after('settings/clear_cache', { onClear: false })]).toEqual([5, 5]);
});
