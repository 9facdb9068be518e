import { QueryClient, QueryClientProvider, skipToken, useInfiniteQuery } from '@tanstack/react-query';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { range, sumBy } from 'es-toolkit';
import { NavigationContext } from 'expo-router/react-navigation';
import { useEffect, type PropsWithChildren } from 'react';
import { FlatList, Text } from 'react-native';
import { Provider } from 'react-redux';

import { rowCountOf, withRowCount } from '~/core/api/rowCount';
import { RefreshControl } from '~/core/device/RefreshControl';
import { NetworkError } from '~/core/errors/errors';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { notifyError } from '~/core/kit/errorNotice';
import { messageEmitter } from '~/core/kit/Messager';
import { queryClient } from '~/core/query/queryClient';
import { configStore } from '~/core/store/configStore';

import { getPagingListProps } from './getPagingListProps';
import { usePagingListState } from './usePagingListState';
import { type PagingWindow, useListSWR, usePagingListSWR, usePagingSWR } from './usePagingSWR';

const store = configStore([{ namespace: 'any', reducer: (state = null) => state, ofUser: false }]);
let client: QueryClient;
const wrapper = ({ children }: PropsWithChildren) => (
  <Provider store={store}>
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  </Provider>
);

/** A table of numbers that answers pages, or fails when told to. Some of its rows can't be used. */
const server = { rows: 0, unusable: [] as number[], fails: false, failsFrom: Infinity, asked: [] as [start: number, limit: number][] };
async function ask(start: number, limit: number) {
  server.asked.push([start, limit]);
  if (server.fails || start >= server.failsFrom) throw new UserAccessibleError('服务器开小差了');
  const rows = Array.from({ length: Math.min(limit, server.rows - start) }, (_, index) => start + index);
  return withRowCount(
    rows.filter(row => !server.unusable.includes(row)),
    rows.length,
  );
}

beforeEach(() => {
  client = new QueryClient({ defaultOptions: queryClient.getDefaultOptions() });
  Object.assign(server, { rows: 0, unusable: [], fails: false, failsFrom: Infinity, asked: [] });
});
afterEach(() => {
  jest.useRealTimers();
  client.clear();
});

/** Waits for the work, and for the cache to tell of it. */
const finish = (work?: Promise<void>) =>
  act(async () => {
    await work;
    await new Promise(resolve => setTimeout(resolve, 5));
  });

const Rows = (props: { data?: readonly number[] | null }) => (
  <FlatList data={null} testID="list" {...props} renderItem={({ item }) => <Text>行{item}</Text>} initialNumToRender={99} />
);
const list = () => screen.getByTestId('list').props;
const lastCalls = (count: number) => server.asked.slice(-count);
const press = (text: string) => fireEvent.press(screen.getByText(text));

const Held = () => <Rows {...usePagingListState({ request: ask, limit: 3 })[0]} />;

const numbers = { name: 'numbers', load: ({ start, limit }: PagingWindow) => ask(start, limit) };
const Cached = () => <Rows {...usePagingListSWR(numbers, page => page, { limit: 3 })[0]} />;

function Infinite() {
  const query = useInfiniteQuery({
    queryKey: ['infinite'],
    queryFn: ({ pageParam }) => ask(pageParam, 3),
    initialPageParam: 0,
    getNextPageParam: (page, _pages, start) => (rowCountOf(page) < 3 ? undefined : start + 3),
    select: ({ pages }) => withRowCount(pages.flat(), sumBy(pages, rowCountOf)),
  });
  return <Rows {...getPagingListProps(query)} data={query.data} />;
}

describe.each([
  ['held by its screen', Held],
  ['held by the cache', Cached],
  ['of a new screen', Infinite],
])('a list %s that has nothing to show yet', (_, List) => {
  it('goes on by itself to the first page with a row that can be used', async () => {
    Object.assign(server, { rows: 20, unusable: range(7) });
    render(<List />, { wrapper });
    await screen.findByText('行7');
    await finish();
    expect(server.asked).toEqual([0, 3, 6].map(start => [start, 3]));
  });

  it('stops where a page fails, and goes on from there', async () => {
    Object.assign(server, { rows: 5, unusable: range(4), failsFrom: 3 });
    render(<List />, { wrapper });
    await screen.findByText('服务器开小差了');
    await finish();
    expect(server.asked).toHaveLength(2);
    server.failsFrom = Infinity;
    press('重试');
    await screen.findByText('行4');
  });

  it.each([
    ['ends', 5, 2],
    ['has no end', 99, 10],
  ])('says that nothing can be read of a service that %s, and stops asking', async (_end, rows, asked) => {
    Object.assign(server, { rows, unusable: range(rows) });
    render(<List />, { wrapper });
    await screen.findByText('接口数据不匹配');
    await finish();
    await act(async () => list().onEndReached?.());
    expect(server.asked).toHaveLength(asked);
  });
});

describe.each([
  ['held by its screen', Held],
  ['held by the cache', Cached],
])('a list %s', (_, List) => {
  it('loads page by page to its end, and repeats whatever failed when its last row is pressed', async () => {
    server.rows = 5;
    render(<List />, { wrapper });
    await screen.findByText('点击加载更多');
    expect(server.asked).toEqual([[0, 3]]);

    server.fails = true;
    await act(async () => list().onEndReached());
    await screen.findByText('服务器开小差了');
    expect(screen.getByText('行2')).toBeTruthy();
    server.fails = false;
    press('服务器开小差了');
    await screen.findByText('没有更多了');
    expect(lastCalls(2)).toEqual([
      [3, 3],
      [3, 3],
    ]);
    expect(screen.getByText('行4')).toBeTruthy();
    expect(list().onEndReached).toBeUndefined();

    server.fails = true;
    await act(async () => list().refreshControl.props.onRefresh());
    await screen.findByText('服务器开小差了');
    expect(screen.getByText('行4')).toBeTruthy();
    Object.assign(server, { fails: false, rows: 4 });
    press('服务器开小差了');
    await screen.findByText('没有更多了');
    expect(screen.queryByText('行4')).toBeNull();
  });

  it('goes on below rows that can not be used, also after a pull that finds others', async () => {
    Object.assign(server, { rows: 11, unusable: [1] });
    render(<List />, { wrapper });
    await screen.findByText('点击加载更多');
    server.unusable = [2, 4];
    await act(async () => list().refreshControl.props.onRefresh());
    await screen.findByText('点击加载更多');
    while (list().onEndReached) await act(async () => list().onEndReached());
    expect(list().data).toEqual([0, 1, 3, 5, 6, 7, 8, 9, 10]);
  });

  it('offers another try when it is empty, whether a load failed or brought nothing', async () => {
    server.fails = true;
    render(<List />, { wrapper });
    await screen.findByText('服务器开小差了');
    server.fails = false;
    press('重试');
    await screen.findByText('没有数据');
    server.rows = 1;
    press('重试');
    await screen.findByText('行0');
  });
});

test('a refresh asks once for all rows and one page more; a reply that comes after a reset is not shown', async () => {
  let answerLate = (_rows: string[]) => {};
  const answers = {
    all: async () => ['甲', '乙', '丙'],
    slow: () => new Promise<string[]>(resolve => (answerLate = resolve)),
    other: async () => ['丁'],
  };
  const requests: unknown[][] = [];
  const { result, rerender } = renderHook(
    ({ filter }: { filter: keyof typeof answers }) =>
      usePagingListState<string>({ limit: 2, request: (start, limit) => (requests.push([start, limit]), answers[filter]()) }),
    { wrapper, initialProps: { filter: 'all' as keyof typeof answers } },
  );
  const shown = () => result.current[0].data;
  const controls = result.current[1];
  await waitFor(() => expect(shown()).toHaveLength(3));

  rerender({ filter: 'slow' });
  act(controls.refresh);
  expect(requests).toEqual([
    [0, 2],
    [0, 4],
  ]);
  rerender({ filter: 'other' });
  act(() => {
    controls.reset();
    answerLate(['旧']);
  });
  await waitFor(() => expect(shown()).toEqual(['丁']));
  await finish();
  expect(shown()).toEqual(['丁']);
  expect(result.current[1]).toMatchObject({ reset: controls.reset, noMore: true, initial: false });
});

test('a page is called off when another filter replaces it, and when its screen closes', async () => {
  const signals: AbortSignal[] = [];
  const { result, unmount } = renderHook(
    () => usePagingListState<string>({ request: (_start, _limit, { signal }) => new Promise<string[]>(() => signals.push(signal)) }),
    { wrapper },
  );
  const aborted = () => signals.map(signal => signal.aborted);
  act(result.current[1].reset);
  await waitFor(() => expect(aborted()).toEqual([true, false]));
  unmount();
  await waitFor(() => expect(aborted()).toEqual([true, true]));
});

test('the spinner of a pull goes when the load ends, also when it ended at once', () => {
  jest.useFakeTimers();
  const control = (loading: boolean) => <CustomRefreshControl loading={loading} onRefresh={() => {}} />;
  const { rerender } = render(control(false));
  const shown = () => screen.UNSAFE_getByType(RefreshControl).props;
  const isSpinning = () => shown().refreshing;
  const pull = () => act(() => shown().onRefresh?.());
  pull();
  rerender(control(true));
  act(() => void jest.advanceTimersByTime(1000));
  expect(isSpinning()).toBe(true);
  rerender(control(false));
  expect(isSpinning()).toBe(false);
  pull();
  expect(isSpinning()).toBe(true);
  act(() => void jest.advanceTimersByTime(1000));
  expect(isSpinning()).toBe(false);
});

test.each([
  ['tells why it has failed', {}, ['网络异常']],
  ['is silent where the screen tells it in words of its own', { words: '获取数据失败' }, ['获取数据失败: 网络异常']],
  ['is silent where the screen has been left', { isFocused: false }, []],
])('a pull %s', async (_, { words, isFocused = true }: { words?: string; isFocused?: boolean }, expected) => {
  const toasts: unknown[] = [];
  const stop = messageEmitter.subscribe(event => event.type === 'show' && toasts.push(event.payload.text));
  function Page({ error }: { error?: Error }) {
    useEffect(() => {
      if (words && error) notifyError(error, words);
    }, [error]);
    return (
      <NavigationContext value={{ isFocused: () => isFocused } as never}>
        <CustomRefreshControl refreshing={!error} error={error} onRefresh={() => {}} />
      </NavigationContext>
    );
  }
  const { rerender } = render(<Page />);
  act(() => screen.UNSAFE_getByType(RefreshControl).props.onRefresh?.());
  rerender(<Page error={new NetworkError()} />);
  await finish();
  stop();
  expect(toasts).toEqual(expected);
});

test('a list whose replies tell the end goes by that, however short a page is', async () => {
  server.rows = 5;
  const { result } = renderHook(
    () =>
      usePagingSWR(
        { name: 'told', load: async (start: number) => ({ rows: await ask(start, 2), isLast: start >= 4 }) },
        ({ pageIndex }) => pageIndex * 2,
        { limit: 50, isLast: reply => reply.isLast, flatten: reply => reply.rows },
      ),
    { wrapper },
  );
  await finish(result.current[1].setSize(9));
  expect(result.current[0]).toMatchObject({ data: [0, 1, 2, 3, 4], noMore: true });
});

test('the cache handle counts pages, adds some and asks for all of them again', async () => {
  server.rows = 8;
  const { result } = renderHook(
    () =>
      usePagingSWR(
        { name: 'rows', load: async (after: number) => ({ rows: await ask(after + 1, 3) }) },
        (_, previous) => previous?.rows.at(-1) ?? -1,
        { limit: 3, flatten: reply => reply.rows },
      ),
    { wrapper },
  );
  await waitFor(() => expect(result.current[0].data).toEqual([0, 1, 2]));
  await finish(result.current[1].setSize(9));
  expect(result.current[0]).toMatchObject({ data: [0, 1, 2, 3, 4, 5, 6, 7], noMore: true });
  expect(result.current[1]).toMatchObject({ size: 3, isValidating: false, error: undefined });
  await finish(result.current[1].mutate());
  expect(server.asked.map(([start]) => start)).toEqual([0, 3, 6, 0, 3, 6]);
});

test('without arguments there is nothing to load or to try again', async () => {
  const { result } = renderHook(
    () => [usePagingListSWR(numbers, () => skipToken), useListSWR(numbers, skipToken, { emptyText: '请先选择配电房' })] as const,
    { wrapper },
  );
  for (const [props, handle] of result.current) {
    expect(props).toMatchObject({ refreshControl: undefined, ListFooterComponent: undefined, onEndReached: undefined });
    expect(props.ListEmptyComponent.props).toMatchObject({ error: undefined, loading: false, onRetry: undefined });
    await finish(handle.mutate());
  }
  expect(server.asked).toEqual([]);
});
