import { mountCentre, type Notice, notified, removeNotice } from './notices';

let shown: Notice[];
let unmount: () => void;
const ids = () => shown.map(({ id }) => id);

beforeEach(() => {
  jest.useFakeTimers();
  shown = [];
  unmount = mountCentre(notices => (shown = Object.values(notices)));
});
afterEach(() => unmount());

test('new notices are numbered on and close by themselves', () => {
  const [first = 0, second] = notified({ title: 'a' }, { title: 'b', canCancel: false }) as number[];
  expect(second).toBe(first + 1);
  expect(shown.map(({ title }) => title)).toEqual(['a', 'b']);
  jest.advanceTimersByTime(2000);
  expect(ids()).toEqual([second]);
});

test('notices of one slot replace each other, stay in place behind the numbered ones and start their time anew', () => {
  notified({ id: -7, title: 'no network', text: 'try later' }, { id: -9, canCancel: false });
  jest.advanceTimersByTime(1500);
  notified({ id: -7, title: 'refused' });
  const numbered = notified({ canCancel: false });
  expect(ids()).toEqual([numbered, -7, -9]);
  expect(shown[1]).toMatchObject({ title: 'refused', time: Date.now() });
  expect(shown[1]?.text).toBeUndefined();
  jest.advanceTimersByTime(1999);
  expect(ids()).toContain(-7);
  jest.advanceTimersByTime(1);
  expect(ids()).toEqual([numbered, -9]);
});

test('an update keeps the other fields; one that comes after the notice was closed is dropped', () => {
  const id = notified({ title: 'upload', progress: true, canCancel: true }) ?? 0;
  jest.advanceTimersByTime(10_000);
  notified({ id, progress: 0.5 });
  expect(shown).toEqual([expect.objectContaining({ title: 'upload', progress: 0.5, time: Date.now() })]);
  removeNotice(id);
  expect(notified({ id, text: 'done' })).toBe(id);
  expect(shown).toEqual([]);
});

test('without a centre on the screen nothing is shown, then or later', () => {
  unmount();
  expect(notified({ title: 'a' })).toBeUndefined();
  unmount = mountCentre(notices => (shown = Object.values(notices)));
  expect(shown).toEqual([]);
});
