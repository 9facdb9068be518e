import '~/core/testing/listSizes';
import { router } from 'expo-router';
import { act, fireEvent, renderRouter, screen } from 'expo-router/testing-library';

import { stackLayout } from '~/core/navigation/layouts';
import { goBack } from '~/core/navigation/navigation';

import { usePicker } from './pickerAnswer';
import { PickList } from './PickList';
import { extractorsFor, findTargetIndex } from './pickListItems';
import { PickMonth, type PickedMonth, type PickMonthOptions } from './PickMonth';
import { usePickList, type PickListOptions, type PickListTarget } from './usePickList';

const rooms = ['一号配电房', '二号配电房', '三号配电房'].map((name, at) => ({ id: at + 10, name }));

const form = {} as { pickList: ReturnType<typeof usePickList>; pickMonth: ReturnType<typeof usePicker<PickedMonth, PickMonthOptions>> };

function Form() {
  Object.assign(form, { pickList: usePickList(), pickMonth: usePicker('PickMonth') });
  return null;
}

const settle = (run?: () => unknown) =>
  act(async () => {
    run?.();
    await jest.advanceTimersByTimeAsync(100);
  });
const press = (...texts: string[]) =>
  settle(() => {
    for (const text of texts) fireEvent.press(screen.getByText(text));
  });

let at: ReturnType<typeof renderRouter>;
beforeEach(async () => {
  at = renderRouter({ _layout: stackLayout({}), index: () => null, form: Form, PickList, PickMonth }, { initialUrl: '/' });
  await settle(() => router.push('/form'));
});

describe('the pick list', () => {
  const onFinish = jest.fn();
  const open = (options: PickListOptions<unknown>) => settle(() => form.pickList({ data: rooms, onFinish, ...options }));
  beforeEach(() => onFinish.mockReset());

  it('hands over the very item that is tapped first, and closes only itself', async () => {
    await open({});
    await press('二号配电房', '三号配电房');
    expect(onFinish.mock.calls).toEqual([[[rooms[1]]]]);
    expect(onFinish.mock.calls[0][0][0]).toBe(rooms[1]);
    expect(at.getPathname()).toBe('/form');
  });

  it('closes also when its caller fails', async () => {
    onFinish.mockImplementation(() => {
      throw new Error('caller');
    });
    await open({});
    await expect(press('一号配电房')).rejects.toThrow('caller');
    await settle();
    expect(at.getPathname()).toBe('/form');
  });

  it('says nothing when it is left', async () => {
    await open({ selected: ['10'] });
    await settle(goBack);
    expect(at.getPathname()).toBe('/form');
    expect(onFinish).not.toHaveBeenCalled();
  });

  it('gathers several items in the order of the taps', async () => {
    await open({ multiple: true, selected: [0, '11', 'gone', 7] });
    await press('一号配电房');
    await press('三号配电房');
    await press('一号配电房');
    await press('完成');
    expect(onFinish).toHaveBeenCalledWith([rooms[1], rooms[2], rooms[0]]);
  });

  it('frees the selected item of a single choice before it can be picked', async () => {
    await open({ selected: [rooms[0]] });
    await press('一号配电房');
    expect(onFinish).not.toHaveBeenCalled();
    await press('完成');
    expect(at.getPathname()).toBe('/PickList');
    await press('一号配电房');
    expect(onFinish).toHaveBeenCalledWith([rooms[0]]);
  });

  it('offers a filter for more than ten items, or when asked', async () => {
    const ten = Array.from({ length: 10 }, (_, at) => `第${at}项`);
    await open({ data: ten });
    expect(screen.queryByPlaceholderText('输入名称过滤')).toBeNull();
    await settle(goBack);

    await open({ data: [...ten, '别的'] });
    await settle(() => fireEvent.changeText(screen.getByPlaceholderText('输入名称过滤'), '别'));
    expect(screen.queryByText('第1项')).toBeNull();
    await press('别的');

    await open({ data: ten, filterEnabled: true, filter: (text, items) => [text, ...items] });
    await settle(() => fireEvent.changeText(screen.getByPlaceholderText('输入名称过滤'), '雾'));
    await press('雾');
    expect(onFinish.mock.calls).toEqual([[['别的']], [['雾']]]);
  });

  it('opens at the row that a selected item has in the list that is shown', async () => {
    const data = Array.from({ length: 200 }, (_, at) => `第${at}项`);
    await open({ data, initial: 3, selected: [0, 198], filter: (_, items) => items.slice(195) });
    await press('第199项');
    expect(onFinish).toHaveBeenCalledWith(['第199项']);
  });

  it('asks for more at its end, again after a failure, and no more once there is none', async () => {
    const getData = jest.fn<Promise<string[]>, [number, unknown]>();
    getData.mockRejectedValueOnce(new Error('Network request failed')).mockResolvedValueOnce(['后来的']).mockResolvedValue([]);
    await open({ data: [], getData });
    expect(screen.getByText('网络异常')).toBeTruthy();
    await press('重试');
    expect(screen.queryByText('重试')).toBeNull();
    await settle();
    expect(getData.mock.calls).toEqual([
      [0, undefined],
      [0, undefined],
      [1, '后来的'],
    ]);
    await press('后来的');
    expect(onFinish).toHaveBeenCalledWith(['后来的']);
  });
});

test.each<[string, unknown[], PickListTarget<unknown>, [title: string, index: number]]>([
  [
    'a key',
    [
      { identifier: 'a', title: 'A', name: 'N' },
      { identifier: 'b', title: 'B' },
    ],
    'b',
    ['B', 1],
  ],
  [
    'a number as key',
    [
      { id: 7, name: 'A' },
      { id: 8, name: 'B' },
    ],
    '8',
    ['B', 1],
  ],
  ['the position of what has no key', ['甲', '乙', '丙'], '2', ['丙', 2]],
  [
    'its key where a title is missing',
    [
      { id: 'a', name: 'A' },
      { id: 'b', name: null },
    ],
    'b',
    ['b', 1],
  ],
  ['its key where no title is known', [{ id: 'a', name: null }, { id: 'b' }], 'b', ['b', 1]],
  ['nothing', [null, undefined], '1', ['', 1]],
])('items are found and named by %s', (_, items, target, [title, index]) => {
  const { keyOf, titleOf } = extractorsFor(items[0], {});
  expect(findTargetIndex(items, target, keyOf)).toBe(index);
  expect(titleOf(items[index], index)).toBe(title);
});

describe('the month picker', () => {
  const answers = (asked: Promise<{ type: string }>, onPicked = jest.fn()) => {
    void asked.then(onPicked);
    return onPicked;
  };

  it('answers with the tapped month, once', async () => {
    const onPicked = jest.fn();
    let answer = jest.fn();
    await settle(() => {
      answer = answers(form.pickMonth({ value: '2024-05-31', onPicked }));
    });
    await press('02', '03');
    expect(answer).toHaveBeenCalledTimes(1);
    expect(onPicked.mock.calls[0][0].value.format('YYYY-MM-DD')).toBe('2024-02-29');
    expect(onPicked).toHaveBeenCalledTimes(1);
    expect(at.getPathname()).toBe('/form');
  });

  it('tells everybody who opened it when it is left', async () => {
    const onPicked = jest.fn();
    const answered: jest.Mock[] = [];
    const open = () => answered.push(answers(form.pickMonth({ onPicked })));
    await settle(open);
    await settle(open);
    await settle(goBack);
    expect(answered.map(answer => answer.mock.calls)).toEqual([[[{ type: 'Cancelled' }]], [[{ type: 'Cancelled' }]]]);
    expect(onPicked).not.toHaveBeenCalled();
    expect(at.getPathname()).toBe('/form');
  });
});
