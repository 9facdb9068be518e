import '~/core/testing/listSizes';
import { act, render, screen, userEvent, within } from '@testing-library/react-native';
import { useEffect, useState } from 'react';
import { DeviceEventEmitter, Dimensions, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { OverlayHost } from '~/core/state/Overlay';

import { choose, splitHighlightParts, splitIntoRows, type Choice, type FilterSection, type FilterValue } from './filter';
import { FilterPanelSheet, type FilterPanelSheetProps } from './FilterPanelSheet';
import { FilterSelectedItems } from './FilterSelectedItems';

const level: FilterSection = {
  key: 'level',
  title: '等级',
  mode: 'multi',
  searchable: true,
  data: ['严重', '普通', '轻微'].map((name, at) => ({ id: String(at), name })),
};
const state: FilterSection = {
  key: 'state',
  title: '状态',
  data: [
    { id: 'y', name: '已确认' },
    { id: 'n', name: '未确认' },
  ],
};
const sections = [level, state];

test.each<[FilterSection, Choice, string, Choice]>([
  [state, undefined, 'y', 'y'],
  [state, 'n', 'y', 'y'],
  [state, 'y', 'y', undefined],
  [level, undefined, '1', ['1']],
  [level, ['1'], '0', ['1', '0']],
  [level, ['1', '0'], '1', ['0']],
  [level, ['1'], '1', undefined],
  [level, '1', '1', undefined],
  [level, '1', '0', ['1', '0']],
])('a press changes a choice %#', (section, before, id, after) => expect(choose(section, before, id)).toEqual(after));

test('texts are cut at every match, items into rows of three', () => {
  const cut = (text: string, query: string) => splitHighlightParts(text, query).map(part => (part.match ? `[${part.text}]` : part.text));
  expect(cut('Abcab', 'ab')).toEqual(['[Ab]', 'c', '[ab]']);
  expect(cut('aaa', 'aa')).toEqual(['[aa]', 'a']);
  expect(cut('电表', '')).toEqual(['电表']);
  expect(cut('', 'a')).toEqual([]);
  expect(splitIntoRows([1, 2, 3, 4, 5, 6, 7])).toEqual([[1, 2, 3], [4, 5, 6], [7]]);
});

let shown: FilterValue;

function Screen(props: Partial<FilterPanelSheetProps>) {
  const [open, setOpen] = useState(true);
  const [value, setValue] = useState<FilterValue>({ state: 'n', gone: 'x' });
  useEffect(() => {
    shown = value;
  }, [value]);
  return (
    <SafeAreaProvider initialMetrics={{ frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, right: 0, bottom: 0, left: 0 } }}>
      <OverlayHost>
        <View testID="chips">
          <FilterSelectedItems value={value} sections={sections} onClear={(_section, _id, rest) => setValue(rest)} />
        </View>
        <FilterPanelSheet
          open={open}
          onOpenChange={setOpen}
          sections={sections}
          value={value}
          onConfirm={setValue}
          onReset={() => setValue({})}
          {...props}
        />
      </OverlayHost>
    </SafeAreaProvider>
  );
}

const press = (text: string) => userEvent.press(screen.getByText(text));

test('choices count once confirmed, and a chip drops one of them', async () => {
  render(<Screen />);
  await press('严重');
  await press('轻微');
  expect(shown).toEqual({ state: 'n', gone: 'x' });
  await press('确定');
  expect(shown).toEqual({ state: 'n', gone: 'x', level: ['0', '2'] });
  expect(screen.queryByText('重置')).toBeNull();
  await userEvent.press(within(screen.getByTestId('chips')).getByLabelText('移除严重'));
  expect(shown.level).toEqual(['2']);
});

test('a reset stays a reset when it is confirmed', async () => {
  render(<Screen closeOnReset={false} />);
  await press('普通');
  await press('重置');
  await press('确定');
  expect(shown).toEqual({});
});

test('a section is searched, and left without a change by the back button', async () => {
  render(<Screen />);
  await press('搜索...');
  await userEvent.type(screen.getByPlaceholderText('搜索等级'), ' 普 ');
  expect(screen.getAllByRole('option')).toHaveLength(1);
  await userEvent.press(screen.getByRole('option'));
  act(() => DeviceEventEmitter.emit('hardwareBackPress'));
  expect(screen.queryByPlaceholderText('搜索等级')).toBeNull();
  await press('搜索...');
  await userEvent.press(screen.getAllByRole('option')[1]!);
  await press('完成');
  await press('确定');
  expect(shown.level).toEqual(['1']);
});

test('names that differ near their end do so in the cells and the search of a narrow phone', async () => {
  Dimensions.set({ window: { width: 360, height: 640, scale: 1, fontScale: 1 } });
  const data = ['一', '二'].map(id => ({ id, name: `苏州华曜新材料科技股份有限公司工业园区第${id}分公司` }));
  const unit: FilterSection = { key: 'unit', title: '企业', mode: 'multi', searchable: true, data };
  const value = { unit: data.map(({ id }) => id) };
  render(<Screen sections={[unit]} value={value} />);
  await press('搜索...');
  const endings = screen.getAllByText(/….*分公司$/).map(({ props }) => String(props.children).slice(-4));
  expect(endings).toEqual(['一分公司', '二分公司', '一分公司', '二分公司']);
});
