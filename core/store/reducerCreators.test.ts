/*
 * Checks the reducer builders and request-state helpers by feeding them hand-made actions and
 * comparing the state that comes out. Most cases chain calls, passing the result of one action in
 * as the state of the next, as a store would. Apart from full equality, several cases use `toBe`,
 * because returning the same object is how a reducer tells that nothing changed.
 */
import { createActionSet } from './actionSet';
import {
  applyActionMatcher,
  applyInitState,
  applyKey,
  createModifyReducerCreator,
  createOptionReducerCreator,
  createPagingDetailReducer,
  createRequestReducer,
  reduce,
} from './reducerCreators';
import { createListStateUpdate, createRequestState } from './requestState';

const failure = new Error('offline');
const start = { type: '@@INIT' };

// The helpers stamp times with `Date.now()`, so the clock is fixed at 5000 to make `succeeded`
// comparable field by field.
beforeEach(() => jest.useFakeTimers({ now: 5000 }));
afterEach(() => jest.useRealTimers());

const succeeded = { isRequesting: false, lastRequestTime: 5000, lastSuccessTime: 5000, lastRequestFail: false };

describe('request state', () => {
  it.each([
    ['a start', { isRequesting: true }, { isRequesting: true, lastSuccessTime: 1 }],
    ['a success', {}, succeeded],
    ['a failure', { error: failure }, { isRequesting: false, lastRequestTime: 5000, lastSuccessTime: 1, lastRequestFail: failure }],
  ])('of %s keeps what it does not tell', (_, action, merged) => {
    // The 1 plays the time already stored. A start and a failure return no `lastSuccessTime`, so
    // it survives the spread, while a success overwrites it with 5000.
    expect({ lastSuccessTime: 1, ...createRequestState(action) }).toEqual(merged);
  });

  it.each([
    ['replaces from the start', [1, 2, 3], 0, [9, 10]],
    ['appends a page that follows on', [1, 2], 2, [1, 2, 9, 10]],
    ['ignores a page that does not', [1, 2, 3], 2, [1, 2, 3]],
    ['ignores a later page without a list', undefined, 2, undefined],
  ])('a paged list %s', (_, list, from, expected) => {
    const before = { daily: { 12: list }, other: {} };
    const update = createListStateUpdate('daily.12', 'load.12', (record: { n: number }) => record.n);
    const after = update({ type: 'DAILY', start: from, records: [{ n: 9 }, { n: 10 }] })(before);
    // The load state is recorded even when the page is dropped: start 2 against a list of three
    // leaves the list alone but still fills `load`.
    expect(after).toEqual({ daily: { 12: expected }, other: {}, load: { 12: succeeded } });
    // Branches off the two paths keep their identity, and the state passed in is not mutated.
    expect(after.other).toBe(before.other);
    expect(before.daily[12]).toBe(list);
  });
});

describe('action set', () => {
  it('compares its prefix literally and to the end', () => {
    const set = createActionSet('a.b(');
    expect([set.PENDING, set.SUCCESS, set.ERROR].every(set.match)).toBe(true);
    // The dot and the open bracket have a meaning in regular expressions. Used unescaped, the dot
    // would accept `axb(_SUCCESS`.
    expect(['axb(_SUCCESS', 'a.b(_SUCCESS2', 'xa.b(_SUCCESS', 'a.b('].some(set.match)).toBe(false);
  });

  it('needs a prefix', () => {
    expect(() => createActionSet('')).toThrow('a string type prefix must be set.');
  });

  it('drives a request reducer', () => {
    const set = createActionSet('DCU');
    const reducer = createRequestReducer(set);
    const loaded = reducer(reducer(undefined, { type: set.PENDING }), { type: set.SUCCESS });
    expect(loaded).toEqual(succeeded);
    // An error action that carries no error is stored as `true`, and the time of the last success
    // stays.
    expect(reducer(loaded, { type: set.ERROR })).toEqual({ ...succeeded, lastRequestFail: true });
    expect(reducer(loaded, { type: set.ERROR, error: failure }).lastRequestFail).toBe(failure);
  });
});

describe('paged list with details', () => {
  const reducer = createPagingDetailReducer('LIST', 'DETAIL');
  // With the limit fixed at 2, a page of two records leaves `noMore` false and a page of one sets
  // it, since 1 < 2.
  const page = (from: number, ...keys: string[]) => ({ type: 'LIST', start: from, limit: 2, records: keys.map(uuid => ({ uuid })) });
  const first = reducer(reducer(undefined, start), page(0, 'a', 'b'));

  it('collects pages and knows the last one', () => {
    expect(first).toMatchObject({ list: { value: ['a', 'b'], noMore: false }, detail: { b: { value: { uuid: 'b' } } } });
    expect(reducer(first, page(2, 'c')).list).toMatchObject({ value: ['a', 'b', 'c'], noMore: true });
    // Start 5 does not continue a list of two, so keys, `noMore` and details all stay and only the
    // load state changes.
    const stray = reducer(first, page(5, 'x'));
    expect(stray.list).toMatchObject({ value: ['a', 'b'], noMore: false });
    expect(stray.detail).toBe(first.detail);
  });

  it('keeps a record while its detail loads', () => {
    const loading = reducer(first, { type: 'DETAIL', uuid: 'b', isRequesting: true });
    expect(loading.detail.b).toEqual({ value: { uuid: 'b' }, load: { isRequesting: true } });
    // The key comes from the action's own `uuid`; the record then replaces the stored value as a
    // whole.
    const loaded = reducer(loading, { type: 'DETAIL', uuid: 'b', record: { uuid: 'b', name: 'B' } });
    expect(loaded.detail.b).toEqual({ value: { uuid: 'b', name: 'B' }, load: succeeded });
  });
});

describe('records by key', () => {
  const option = createOptionReducerCreator('options')('OPTION', undefined, {});
  const modify = createModifyReducerCreator('options')('MODIFY');

  it('points from the key asked for to the key that answered, and marks changes', () => {
    const both = reduce(option, modify);
    // Key `new` gets only the load state and the pointer, while the value is stored under 7, the
    // key found in the record.
    const asked = both({}, { type: 'OPTION', uuid: 'new', record: { uuid: 7, name: 'one' } });
    expect(asked).toMatchObject({ options: { new: { pointTo: 7 }, 7: { value: { name: 'one' }, modified: false } } });
    const changed = both(asked, { type: 'MODIFY', uuid: 7, record: { name: 'two' } });
    // The change replaces `value` and sets `modified`, but the `load` written by the earlier
    // answer remains.
    expect(changed).toMatchObject({ options: { 7: { value: { name: 'two' }, modified: true, load: succeeded } } });
  });
});

it('composes reducers', () => {
  const count = applyInitState<number>(
    applyActionMatcher(
      (n: number) => n + 1,
      ({ type }) => type === 'ADD',
    ),
    0,
  );
  // The initial state has to wrap the matcher: the other way round, the matcher would hold back
  // the sign-out action and the last expectation would give 1 instead of 0.
  const counts = applyKey(count, ({ id }) => id as string);
  const one = counts({}, { type: 'ADD', id: 'a' });
  expect(counts(one, { type: 'ADD', id: 'a' })).toEqual({ a: 2 });
  expect(counts(one, { type: 'ADD' })).toBe(one);
  expect(counts(one, { type: 'OTHER', id: 'a' })).toBe(one);
  expect(counts(one, { type: 'auth/logout', id: 'a' })).toEqual({ a: 0 });
});
