import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, useState } from 'react';
import { BackHandler, DeviceEventEmitter, StyleSheet as PlatformStyleSheet, Text, View } from 'react-native';

import { isErrorNotified } from '~/core/errors/errorWording';

import { Button } from './Button';
import { Empty } from './Empty';
import { PureHud, QVZHud, type QVZHudHandle } from './Hud';
import glyphs from './icons/ionicons.json';
import { readGlyphs } from './icons/writeGlyphs';
import { ListItem } from './ListItem';
import { Messager } from './Messager';
import { Provider, useTheme, useThemedStyles } from './Provider';
import { Radio } from './Radio';
import { SearchBar } from './SearchBar';
import { SimpleListItem } from './SimpleListItem';
import { StateView } from './StateView';
import { Steps } from './Steps';
import { StyleSheet } from './StyleSheet';
import { Tag } from './Tag';
import { appThemeOverrides, type ThemeRecord } from './theme';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const pressBack = () => DeviceEventEmitter.emit('hardwareBackPress');
const styleOf = (text: string) => PlatformStyleSheet.flatten(screen.getByText(text).props.style);

test('the icon names are those of the installed font', () => {
  expect(glyphs).toEqual(readGlyphs());
});

test('a style takes its "android" part, and absent styles leave no trace', () => {
  const { box } = StyleSheet.create({ box: { color: 'red', android: { color: 'green' }, ios: { color: 'blue' } } });
  expect(box).toEqual({ color: 'green' });
  expect(StyleSheet.absoluteFillObject).toEqual(PlatformStyleSheet.flatten(PlatformStyleSheet.absoluteFill));
  expect(StyleSheet.compose(undefined, false)).toBeUndefined();
  expect(StyleSheet.compose(box, undefined)).toBe(box);
});

test('the inner theme wins key by key, and a sheet is kept until the theme changes', () => {
  const seen: [ThemeRecord, object][] = [];
  function Probe() {
    seen.push([useTheme(), useThemedStyles(theme => ({ text: { color: theme.brand_primary } }), [])]);
    return null;
  }
  const inner = { brand_primary: '#111111' };
  const tree = () => (
    <Provider theme={appThemeOverrides}>
      <Provider.Theme theme={inner}>
        <Probe />
      </Provider.Theme>
    </Provider>
  );
  render(tree()).rerender(tree());
  const [[theme, sheet], later] = seen as [[ThemeRecord, object], [ThemeRecord, object]];
  expect(theme).toMatchObject({ ...appThemeOverrides, ...inner });
  expect(sheet).toEqual({ text: { color: '#111111' } });
  expect(later[1]).toBe(sheet);
});

test('toasts stand one below the other, replace their own key in place and close in time', async () => {
  const closed: string[] = [];
  render(<Provider />);
  act(() => {
    Messager.loading('上传中...', 'upload', Messager.FOREVER, () => closed.push('upload'));
    Messager.info('请按顺序巡视', () => closed.push('info'));
  });
  act(() => void Messager.error('上传失败', 'upload'));
  expect(screen.getAllByText(/./).map(text => text.props.children)).toEqual(['上传失败', '请按顺序巡视']);
  act(() => void jest.advanceTimersByTime(1499));
  expect(closed).toEqual([]);
  act(() => void jest.advanceTimersByTime(1));
  expect(screen.queryByText(/./)).toBeNull();
  expect(closed).toEqual(['info']);
});

test('a button is off only while disabled', () => {
  const press = jest.fn();
  render(
    <View>
      <Button title="保存" loading onPress={press} />
      <Button title="提交" type="plain" disabled disabledColor="red" onPress={press} />
    </View>,
  );
  fireEvent.press(screen.getByText('保存'));
  fireEvent.press(screen.getByText('提交'));
  expect(press).toHaveBeenCalledTimes(1);
  expect([styleOf('保存').color, styleOf('提交').color]).toEqual(['white', 'red']);
});

test('a radio hears of its own press and of the choice leaving it', () => {
  const told: unknown[] = [];
  function Group() {
    const [value, setValue] = useState('1');
    return (
      <Radio.Group value={value} onValueChange={setValue}>
        {['1', '0'].map(each => (
          <Radio key={each} value={each} label={`选项${each}`} onCheckChange={checked => told.push([each, checked])} />
        ))}
      </Radio.Group>
    );
  }
  render(<Group />);
  fireEvent.press(screen.getByText('选项1'));
  expect(told).toEqual([]);
  fireEvent.press(screen.getByText('选项0'));
  expect(told).toEqual([
    ['0', true],
    ['1', false],
  ]);
});

test('a tag hides when closed, unless its owner shows it', () => {
  render(
    <>
      <Tag closeable>一</Tag>
      <Tag closeable visible>
        二
      </Tag>
    </>,
  );
  screen.getAllByLabelText('关闭').forEach(button => fireEvent.press(button));
  expect(screen.queryByText('一')).toBeNull();
  expect(screen.getByText('二')).toBeTruthy();
});

test('the HUD is dismissed by touch, back or time, and tells only the last owner', () => {
  const ref = createRef<QVZHudHandle>();
  const dismissed: string[] = [];
  render(<QVZHud ref={ref} />);

  act(() => ref.current?.showLoading({ text: '保存中...', onDismiss: () => dismissed.push('loading') }));
  act(pressBack);
  expect(screen.getByText('保存中...')).toBeTruthy();

  act(() => ref.current?.showSuccess({ text: '保存成功', duration: 1000, onDismiss: () => dismissed.push('success') }));
  act(pressBack);
  act(() => void jest.advanceTimersByTime(1000));
  expect(screen.queryByText(/保存/)).toBeNull();
  expect(dismissed).toEqual(['success']);

  act(() => ref.current?.showFail({ duration: 1000, onDismiss: () => dismissed.push('after its screen') }));
  screen.unmount();
  jest.advanceTimersByTime(1000);
  expect(dismissed).toEqual(['success']);
});

test('a HUD without a back handler lets the press go on', () => {
  const leave = jest.fn(() => true);
  BackHandler.addEventListener('hardwareBackPress', leave);
  render(
    <PureHud visible>
      <Text>加载</Text>
    </PureHud>,
  );
  act(pressBack);
  expect(leave).toHaveBeenCalled();
});

test('the empty state shows one thing at a time and counts as the notice of its error', () => {
  const error = new Error('Network Error');
  const retry = jest.fn();
  const { rerender } = render(<Empty loading title="数据未加载" text="没有数据" error={error} onRetry={retry} />);
  expect(screen.getAllByText(/./).map(text => text.props.children)).toEqual(['数据未加载']);
  expect(isErrorNotified(error)).toBe(true);

  rerender(<Empty text="没有数据" error={error} baseErrorMessage="加载失败" onRetry={retry} />);
  expect(screen.getByText('加载失败: 网络异常')).toBeTruthy();
  expect(screen.queryByText('没有数据')).toBeNull();
  fireEvent.press(screen.getByText('重试'));
  expect(retry).toHaveBeenCalledWith();
});

test('a load shows its data as soon as there is any, and keeps it when a later load fails', () => {
  const refetch = jest.fn();
  const draw = (load: Parameters<typeof StateView<string[]>>[0]['load']) => (
    <Provider>
      <StateView load={{ refetch, ...load }}>{rows => <Text>{rows.join()}</Text>}</StateView>
    </Provider>
  );
  const texts = () => screen.queryAllByText(/./).map(text => text.props.children);
  const { rerender } = render(draw({ isFetching: true }));
  expect(texts()).toEqual([]);
  rerender(draw({ error: '服务器开小差了' }));
  expect(texts()).toEqual(['服务器开小差了', '重试']);
  fireEvent.press(screen.getByText('重试'));
  expect(refetch).toHaveBeenCalledTimes(1);
  rerender(draw({ data: [] }));
  expect(texts()).toEqual(['没有数据', '重试']);
  rerender(draw({ data: ['一号'], isFetching: true }));
  expect(texts()).toEqual(['一号']);
  rerender(draw({ data: ['一号'], error: new Error('Network Error') }));
  expect(texts()).toEqual(['一号', '网络异常']);
});

test('rows and cards draw what they are given and nothing for what is missing', () => {
  render(
    <>
      <ListItem title="标题" extra="已开启" RightComponent={<Text>右</Text>} renderContent={({ title }) => <Text>[{title}]</Text>} />
      <SimpleListItem title="卡片" tag={null} locateFooter footerExtra="附注">
        <SimpleListItem.ContentLine>
          <Text>无内容</Text>
        </SimpleListItem.ContentLine>
      </SimpleListItem>
    </>,
  );
  for (const text of ['[标题]', '已开启', '右', '卡片', '定位']) expect(screen.getByText(text)).toBeTruthy();
  for (const text of ['附注', '无内容']) expect(screen.queryByText(text)).toBeNull();
});

test('steps take their status from the current one or from themselves', () => {
  const marks: unknown[] = [];
  render(
    <Steps current={1} status="error" renderStatus={mark => void marks.push(mark)}>
      <Steps.Item title="填写" status="wait" />
      <Steps.Item title="签发" />
      {null}
      <Steps.Item title="许可" />
    </Steps>,
  );
  expect(marks).toEqual([
    { index: 0, status: 'wait', preStatus: undefined, nextStatus: 'error' },
    { index: 1, status: 'error', preStatus: 'wait', nextStatus: 'wait' },
    { index: 2, status: 'wait', preStatus: 'error', nextStatus: undefined },
  ]);
});

test('the search bar reports typing and clearing, and offers to cancel while it holds text', () => {
  const told: string[] = [];
  render(<SearchBar clearButtonMode="always" onChangeText={text => told.push(text)} />);
  expect(screen.queryByText('取消')).toBeNull();
  fireEvent.changeText(screen.getByPlaceholderText('搜索'), '变压器');
  expect(screen.getByText('取消')).toBeTruthy();
  fireEvent.press(screen.getByLabelText('清除'));
  expect(told).toEqual(['变压器', '']);
  expect(screen.getByPlaceholderText('搜索').props.value).toBe('');
  expect(screen.queryByText('取消')).toBeNull();
});
