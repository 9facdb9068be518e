import { router } from 'expo-router';
import { act, fireEvent, type MockContextConfig, renderRouter, screen } from 'expo-router/testing-library';
import { useState } from 'react';
import { Text, TextInput } from 'react-native';

import { Generations } from './Generations';
import { stackLayout } from './layouts';
import {
  handOver,
  isNavigationAction,
  type LegacyNavigation,
  NavigationActions,
  normalizeParams,
  StackActions,
  useNavigation,
  useResumeEffect,
  wrapStackNavigation,
} from './navigation';
import { UnnormalizeParamsEntity } from './params';
import { withHandedParams } from './withHandedParams';

beforeEach(() => void jest.useFakeTimers());

describe('parameters', () => {
  test.each([
    ['none', undefined, {}],
    ['texts', { id: '1', gone: undefined }, { id: '1', gone: undefined }],
  ])('travel in the route: %s', (_, given, texts) => {
    expect(normalizeParams(given)).toEqual({ __unnormalize: 'UNSET', ...texts });
  });

  test.each([
    ['a number', { id: 1 }],
    ['a callback', { onPicked() {} }],
    ['an absent value of its own', { id: null }],
    ['a list', ['1']],
    ['a date', new Date()],
    ['a text alone', '1'],
    ['parameters that another screen was opened with', { __unnormalize: '7' }],
    ['texts that are handed over', handOver({ id: '1' })],
  ])('wait under a new id: %s', (_, given) => {
    const first = normalizeParams(given);
    expect(first).toEqual({ __unnormalize: expect.stringMatching(/^[\da-f-]{36}$/) });
    expect(normalizeParams(given)).not.toEqual(first);
  });

  test('are kept while a screen uses them, and a while for one that comes back', () => {
    const entry = new UnnormalizeParamsEntity({});
    jest.advanceTimersByTime(120_000);
    expect(entry.canRelease()).toBe(false);
    const [release, releaseOther] = [entry.use(), entry.use()];
    jest.advanceTimersByTime(900_000);
    release();
    release();
    expect(entry.canRelease()).toBe(false);
    releaseOther();
    jest.advanceTimersByTime(60_000);
    expect(entry.canRelease()).toBe(false);
    jest.advanceTimersByTime(1);
    expect(entry.canRelease()).toBe(true);
  });
});

test('tells a navigation action from other values', () => {
  expect(isNavigationAction(StackActions.push({ routeName: 'Detail' }))).toBe(true);
  expect([{ type: 'Navigation/' }, { type: 'GO_BACK' }, 'Navigation/PUSH', null].some(isNavigationAction)).toBe(false);
});

describe('screens', () => {
  let navigation: LegacyNavigation;
  const returned = jest.fn();

  const Plain = () => {
    navigation = useNavigation();
    return <Text>{JSON.stringify(navigation.state.params)}</Text>;
  };
  const Editor = () => {
    const [text, setText] = useState('');
    navigation = useNavigation();
    useResumeEffect(returned);
    return <TextInput testID="editor" value={text} onChangeText={setText} />;
  };
  const Titled = wrapStackNavigation(
    Object.assign(() => <Plain />, {
      navigationOptions: ({ navigation: own }: { navigation: LegacyNavigation }) => ({ title: own.getParam('name', 'unnamed') }),
    }),
  );
  const hidden = { headerShown: false };

  const step = (run: () => void) =>
    act(async () => {
      run();
      await jest.advanceTimersByTimeAsync(100);
    });
  let at: ReturnType<typeof renderRouter>;
  const open = async (initialUrl: string) => {
    returned.mockClear();
    at = renderRouter(
      {
        '(app)/_layout': Generations,
        '(app)/(legacy)/_layout': stackLayout({ '(tabs)/home': hidden, '(feature)': hidden }),
        '(app)/(legacy)/(tabs)/home': Plain,
        '(app)/(legacy)/(tabs)/alarm': Plain,
        '(app)/(legacy)/Titled': Titled,
        '(app)/(legacy)/Shared': Plain,
        '(app)/(legacy)/Names': withHandedParams(({ names }: { names: string[] }) => <Text>{names.join('+')}</Text>),
        '(app)/(legacy)/(feature)/_layout': { default: stackLayout({}), unstable_settings: { initialRouteName: 'First' } },
        '(app)/(legacy)/(feature)/First': Plain,
        '(app)/(legacy)/(feature)/Deep': Plain,
        '(app)/(new)/_layout': { default: stackLayout({}), unstable_settings: { initialRouteName: 'work' } },
        '(app)/(new)/work': Plain,
        '(app)/(new)/alarm/index': Plain,
        '(app)/(new)/editor': Editor,
        '(app)/(new)/Shared': Plain,
      } as MockContextConfig,
      { initialUrl },
    );
    await step(() => {});
  };

  test("cross to the other generation above a feature's first screen, and find back to what was typed", async () => {
    await open('/editor');
    fireEvent.changeText(screen.getByTestId('editor'), 'half a sentence');
    expect(returned).not.toHaveBeenCalled();
    await step(() => navigation.navigate('Deep'));
    expect(at.getPathname()).toBe('/Deep');
    await step(() => navigation.goBack());
    expect(at.getPathname()).toBe('/First');
    await step(() => navigation.goBack());
    expect(at.getPathname()).toBe('/editor');
    expect(screen.getByTestId('editor').props.value).toBe('half a sentence');
    expect(returned).toHaveBeenCalledTimes(1);
  });

  test("opened by an address go back to their feature's first screen, and from there home", async () => {
    await open('/Deep');
    await step(() => navigation.goBack());
    expect(at.getPathname()).toBe('/First');
    expect(router.canGoBack()).toBe(false);
  });

  test.each([
    ['/home', '(legacy)'],
    ['/work', '(new)'],
  ])('at %s reach the alarms of their own generation', async (start, generation) => {
    await open(start);
    await step(() => navigation.navigate('/alarm'));
    expect([at.getSegments()[1], at.getPathname()]).toEqual([generation, '/alarm']);
  });

  test('hand on the very same values', async () => {
    await open('/home');
    const onPicked = jest.fn();
    await step(() => navigation.navigate({ routeName: 'Shared', params: { onPicked, count: 0, note: null } }, { ignored: '1' }));
    expect(at.getSegments()).toEqual(['(app)', '(legacy)', 'Shared']);
    expect(navigation.getHandedParam('onPicked')).toBe(onPicked);
    expect(navigation.getParam<string | number>('count', 5)).toBe(0);
    expect(navigation.getParam<string | number>('note', 5)).toBe(5);
    expect(navigation.getParam('ignored')).toBeUndefined();
  });

  test('take texts from the path beside their own, and keep them when others are set', async () => {
    await open('/home');
    await step(() => navigation.navigate('/Titled?status=offline', { name: '50%25' }));
    expect(navigation.state.params).toEqual({ __unnormalize: 'UNSET', status: 'offline', name: '50%25' });
    await step(() => navigation.setParams({ name: 'pump', selected: [1] }));
    expect(navigation.getParam('status')).toBe('offline');
    expect(navigation.getHandedParam('selected')).toEqual([1]);
    expect(screen.UNSAFE_queryAllByProps({ title: 'pump' })).not.toHaveLength(0); // the header
  });

  test('never take the texts of an address for something handed over, also after setting their own', async () => {
    await open('/Shared?data=abc&id=1&id=2');
    expect(navigation.getHandedParam('data')).toBeUndefined();
    await step(() => navigation.setParams({ selected: [1] }));
    expect(navigation.getHandedParam('data')).toBeUndefined();
    expect(navigation.getParam('id')).toBe('1');
  });

  test('that need what is handed over are drawn with it alone, and can be left without it', async () => {
    await open('/Names?names=abc');
    screen.getByText('页面已关闭，请返回后重新打开');
    screen.getByText('返回');
    await step(() => router.push({ pathname: '/Names', params: normalizeParams({ names: ['a', 'b'] }) }));
    screen.getByText('a+b');
  });

  test("find what they have changed of it under its former id too, which the browser's way back may hold", async () => {
    await open('/home');
    const former = normalizeParams({ count: 1, note: 'a' });
    await step(() => router.push({ pathname: '/Shared', params: former }));
    await step(() => navigation.setParams({ count: 2 }));
    await step(() => jest.advanceTimersByTime(200_000));
    await step(() => router.setParams(former));
    expect([navigation.getHandedParam('count'), navigation.getParam('note')]).toEqual([2, 'a']);
  });

  test('push above themselves, replace each other and close down to an earlier one', async () => {
    await open('/home');
    await step(() => navigation.dispatch(StackActions.push({ routeName: 'Shared', params: { id: '1' } })));
    await step(() => navigation.dispatch(StackActions.push({ routeName: 'Shared', params: { id: '2' } })));
    await step(() => navigation.dispatch(StackActions.replace({ routeName: 'Titled' })));
    await step(() => navigation.dispatch({ type: 'GO_BACK', routeName: '' }));
    expect(at.getPathname()).toBe('/Titled');
    await step(() => navigation.goBack());
    expect(screen.getByText(/"id":"1"/)).toBeTruthy();
    await step(() => navigation.dispatch(NavigationActions.navigate({ routeName: 'home' })));
    expect(at.getPathname()).toBe('/home');
    expect(router.canGoBack()).toBe(false);
  });
});
