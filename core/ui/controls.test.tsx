/*
 * These tests pin what the small controls and their helpers promise: class merging, text wrapping,
 * number texts, tabs, header buttons, fallbacks and boundaries. The first ones call helpers
 * directly or render a fragment and read its props. The later ones render a tree, press what a
 * user would press and read the texts that are left. The boundary tests with queries go through
 * the shared `queryClient`, so what one test loads would be found by the next if it were not
 * cleared between them.
 */
import { useQuery, useSuspenseQuery } from '@tanstack/react-query';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { readFileSync } from 'fs';
import { View } from 'react-native';

import { UserAccessibleError } from '~/core/errors/userAccessible';
import { queryClient, QueryProvider } from '~/core/query/queryClient';

import { Boundary, BoundaryWithQueryErrorReset, type FallbackRecord } from './Boundary';
import { cn } from './cn';
import { DefaultLightColors } from './colors';
import { executeFunctional, wrapFunctional } from './executeFunctional';
import { Fallback, FallbackResponse } from './Fallback';
import { formatNumber } from './formatNumber';
import { HeaderButton } from './HeaderButton';
import { Tabs, TabsContent, TabsList, TabsTrigger } from './Tabs';
import { Text, TextGroup } from './Text';
import { wrapChildrenInText } from './wrapChildrenInText';

// The client lives as long as the module, and with it the data and errors cached under keys such
// as `org`. Without clearing, a later test could be answered from the cache instead of calling its
// own mock.
afterEach(() => queryClient.clear());

test('class names and the colour table name the same colours', () => {
  // The path is relative to the directory the tests run from, not to this file.
  const css = readFileSync('global.css', 'utf8');
  // Picks declarations of the form `--color-name: hsl(...);` and drops the prefix, so the keys
  // line up with those of the table. A colour written in another notation is not matched and shows
  // up as missing. As whole objects are compared, a name that exists on one side alone fails too.
  const inCss = Object.fromEntries([...css.matchAll(/--color-([\w-]+): (hsl\([^)]+\));/g)].map(([, name, color]) => [name, color]));
  expect(inCss).toEqual(DefaultLightColors);
});

test('of two classes that set the same thing the later wins', () => {
  // Falsy entries vanish and nested arrays are flattened. `text-base` goes because `text-xl` sets
  // the size again, and the survivor stands at its own later place, after `font-medium`.
  expect(cn('text-base font-medium', false, null, ['text-xl', 'p-2'])).toBe('font-medium text-xl p-2');
  render(
    <TextGroup className="text-destructive">
      <Text testID="own" className="text-primary">
        a<Text testID="inner">b</Text>
      </Text>
    </TextGroup>,
  );
  // The group's `text-destructive` gives way to the text's own colour, while the default size
  // stays because nothing else sets one.
  expect(screen.getByTestId('own').props.className).toBe('text-base text-primary');
  // A text inside a text gets no classes at all: defaults put on it would override what it takes
  // over from the text around it.
  expect(screen.getByTestId('inner').props.className).toBeUndefined();
});

test('plain children get a text of their own each, with the looks of all who have a say', () => {
  const children = ['共 ', 3, ' 条'];
  const base = { className: 'text-sm', style: { color: 'red' } };
  const wrapped = (props: object) => render(<View>{wrapChildrenInText(Text, { children, ...props }, base)}</View>);
  wrapped({ textClassName: 'font-medium', textStyle: { top: 1 } });
  // Three matches mean three separate texts; had the children been joined, there would be one.
  expect(screen.getAllByText(/共|3|条/)).toHaveLength(3);
  // The order carries the meaning: the component's default, then the base of the control, then
  // what the caller passed. In both lists the later entry overrides the earlier, so the caller has
  // the last say.
  expect(screen.getByText('3').props).toMatchObject({
    className: 'text-foreground text-sm font-medium',
    style: [{ color: 'red' }, { top: 1 }],
  });
  // `toBe` asks for the very same array, so opting out must hand the children through without
  // copying them. The same goes for the lone element below.
  expect(wrapChildrenInText(Text, { children, unwrapText: true })).toBe(children);
  const element = <View />;
  expect(wrapChildrenInText(Text, { children: element })).toBe(element);
});

test('children may be a value or a function of the state', () => {
  expect(executeFunctional('a', 1)).toBe('a');
  // With the state 1 the child function gives `1+`, and the drawing then appends the same state,
  // which makes `1+1`. Both functions have to receive the argument.
  expect(
    wrapFunctional(
      (child: string, n: number) => `${child}${n}`,
      (n: number) => `${n}+`,
    )(1),
  ).toBe('1+1');
});

// Missing values and text that is no number give null, so a caller can tell them from zero, but an
// empty string counts as 0. A tiny negative rounds to `0` without a minus sign. The other rows
// show the default of at most two decimals, with halves rounded away from zero: 2500.125 becomes
// `2,500.13`, and -1234.5 gets no padding zero.
test.each([
  [null, null],
  [undefined, null],
  ['一', null],
  ['', '0'],
  [0, '0'],
  [-0.001, '0'],
  ['12.345', '12.35'],
  [2500.125, '2,500.13'],
  [-1234.5, '-1,234.5'],
])('%j reads %j', (value, text) => expect(formatNumber(value)).toBe(text));

test('a price keeps the decimals it asks for', () => {
  // The option replaces the default limit of two in both directions: none here, so 1234.5 rounds
  // up to 1,235, and seven in the next line.
  expect(formatNumber(1234.5, { maximumFractionDigits: 0 })).toBe('1,235');
  expect(formatNumber(0.6512345, { maximumFractionDigits: 7 })).toBe('0.6512345');
});

test('a pending header button can be pressed, a disabled one cannot', () => {
  const press = jest.fn();
  render(
    <View>
      <HeaderButton pending onPress={press}>
        筛选
      </HeaderButton>
      <HeaderButton disabled onPress={press}>
        编辑
      </HeaderButton>
    </View>,
  );
  // Both buttons share one mock, so the disabled one has to be pressed first: after the pending
  // one has been pressed, the mock could no longer show that nothing was called.
  fireEvent.press(screen.getByText('编辑'));
  expect(press).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('筛选'));
  expect(press).toHaveBeenCalled();
});

test('tabs draw the panel of the active value only, unless one is kept', () => {
  const change = jest.fn();
  render(
    <Tabs onValueChange={change}>
      <TabsList>
        {['电', '水'].map(value => (
          <TabsTrigger key={value} value={value}>
            {value}
          </TabsTrigger>
        ))}
      </TabsList>
      <TabsContent value="电">
        <Text>用电</Text>
      </TabsContent>
      <TabsContent value="水" forceMount>
        <Text>用水</Text>
      </TabsContent>
    </Tabs>,
  );
  // No value was given, so no tab is active yet. The first panel is absent, while the one with
  // `forceMount` is drawn regardless.
  expect(screen.queryByText('用电')).toBeNull();
  expect(screen.getByText('用水')).toBeTruthy();
  fireEvent.press(screen.getByText('电'));
  // Pressing the tab that is already active must not report again, hence the single call expected
  // below.
  fireEvent.press(screen.getByText('电'));
  expect(change.mock.calls).toEqual([['电']]);
  expect(screen.getByRole('tab', { name: '电' })).toBeSelected();
  expect(screen.getByText('用电')).toBeTruthy();
});

describe('a state', () => {
  const show = (props: object) =>
    render(
      <Fallback>
        <FallbackResponse title="没有工单" description="下拉刷新" {...props} />
      </Fallback>,
    );

  // The first half passes both `isPending` and an error, as a query does when it loads again after
  // a failure. No text at all may be left then, neither the error nor the title.
  test('that waits hides the error of before; an error hides the texts for nothing', () => {
    const { unmount } = show({ isPending: true, error: new Error() });
    expect(screen.queryByText(/./)).toBeNull();
    // Takes the first tree down before the second is rendered, so the two states do not stand
    // mounted side by side.
    unmount();
    show({ error: new UserAccessibleError('请检查网络'), onRetry: () => {} });
    expect(screen.getByText('请检查网络')).toBeTruthy();
    expect(screen.getByText('重试')).toBeTruthy();
    expect(screen.queryByText('没有工单')).toBeNull();
  });

  test('without an error of its own still says that something went wrong', () => {
    // There is no error object here, just the variant. The general message takes the place of both
    // title and description, hence exactly one text.
    show({ variant: 'error' });
    expect(screen.getAllByText(/./)).toHaveLength(1);
    expect(screen.getByText('发生了意外')).toBeTruthy();
  });
});

describe('a boundary', () => {
  // React reports errors caught by a boundary through `console.error`. The spy keeps these
  // expected reports out of the output and is restored after each test, so that real ones are seen
  // elsewhere.
  let log: jest.SpyInstance;
  beforeEach(() => {
    log = jest.spyOn(console, 'error').mockImplementation(() => {});
  });
  afterEach(() => log.mockRestore());

  test('shows the failed load, and its retry asks again', async () => {
    // The first call alone fails. Its message can appear only if the client does not repeat the
    // failed load by itself, since a second attempt would already succeed.
    const load = jest.fn().mockRejectedValueOnce(new UserAccessibleError('机构不存在')).mockResolvedValue('东湖');
    const reset = jest.fn();
    const Org = () => <Text>{useSuspenseQuery({ queryKey: ['org'], queryFn: load }).data as string}</Text>;
    render(
      <BoundaryWithQueryErrorReset onReset={reset}>
        <Org />
      </BoundaryWithQueryErrorReset>,
      { wrapper: QueryProvider },
    );
    await screen.findByText('机构不存在');
    fireEvent.press(screen.getByText('重试'));
    await screen.findByText('东湖');
    expect(reset).toHaveBeenCalledTimes(1);
  });

  // The failed entry is still in the client when the page is rendered again. `Page` also reads the
  // same key outside the boundary, so a reset that covers just what lies inside would not be
  // enough to get past the old error.
  test('asks again when it is opened anew after a failure, also of what its page reads besides', async () => {
    const load = jest.fn().mockRejectedValueOnce(new UserAccessibleError('网络异常')).mockResolvedValue('东湖');
    const query = { queryKey: ['org', 'anew'], queryFn: load };
    const Org = () => <Text>{useSuspenseQuery(query).data as string}</Text>;
    function Page() {
      useQuery(query);
      return (
        <BoundaryWithQueryErrorReset>
          <Org />
        </BoundaryWithQueryErrorReset>
      );
    }
    const { unmount } = render(<Page />, { wrapper: QueryProvider });
    await screen.findByText('网络异常');
    unmount();
    render(<Page />, { wrapper: QueryProvider });
    await screen.findByText('东湖');
  });

  // The steps run in order: the value changes while all is well, the child fails, the child is
  // mended with the value unchanged, and at last the value changes. Only the last may reset, so
  // the failure is still on screen before it, although the child would no longer throw.
  test('tries again when one of its values changes, only while a failure shows', () => {
    const reset = jest.fn();
    const Part = ({ fails }: { fails: boolean }) => {
      if (fails) throw new Error();
      return <Text>内容</Text>;
    };
    const tree = (resetOn: unknown[], fails: boolean) => (
      <Boundary resetOn={resetOn} onReset={reset}>
        <Part fails={fails} />
      </Boundary>
    );
    const { rerender } = render(tree(['a'], false));
    rerender(tree(['b'], false));
    rerender(tree(['b'], true));
    rerender(tree(['b'], false));
    expect(reset).not.toHaveBeenCalled();
    expect(screen.getByText('发生了意外')).toBeTruthy();
    // `b` gives way to `NaN` while the failure shows, which calls `onReset` once and draws the
    // mended child.
    rerender(tree([NaN], false));
    expect(reset).toHaveBeenCalledTimes(1);
    expect(screen.getByText('内容')).toBeTruthy();
  });

  // The function draws the content first and throws, then is called again with the failure's
  // record and draws that.
  test('lets a function draw each state, and null draw nothing', () => {
    const states: string[] = [];
    const draw = (state: { type: 'content' } | FallbackRecord) => {
      states.push(state.type);
      if (state.type === 'content') throw new Error();
      return <Text>{state.type}</Text>;
    };
    const { rerender } = render(<Boundary>{draw}</Boundary>);
    expect(screen.getByText('error')).toBeTruthy();
    // React may call a render more than once before it gives up, so the kinds of state are
    // compared and not the number of calls.
    expect(new Set(states)).toEqual(new Set(['content', 'error']));
    // A `null` fallback is a choice of its own and must not be taken for a missing one, which
    // would let the function draw the error as before.
    rerender(<Boundary errorFallback={null}>{draw}</Boundary>);
    expect(screen.toJSON()).toBeNull();
  });
});
