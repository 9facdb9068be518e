import '~/core/testing/listSizes';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';

import { catchUp } from '~/core/device/returns';
import { Messager } from '~/core/kit/Messager';

import { Tree } from './Tree';
import { useTreeContext } from './TreeContext';
import type { TreeNodeData } from './useTreeState';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const data: TreeNodeData[] = [
  { id: 'P', label: '站', children: [{ id: 'A', label: '房', children: [{ id: 'C', label: '柜' }] }] },
  { id: 'D', label: '停用', disabled: true, children: [{ id: 'D1', label: '表' }] },
  { id: 'L', label: '懒', hasChildren: true },
  { id: 'E', label: '空', hasChildren: true, children: [] },
];
const rows = () => screen.getAllByRole('treeitem').map(item => item.props['data-selected'] === 'true');
const press = (text: string) => fireEvent.press(screen.getByText(text));
const toggle = (text: string) => {
  const item = screen.getAllByRole('treeitem').find(row => row.findAll(part => part.props.children === text).length > 0)!;
  return act(async () => fireEvent.press(item.findAll(part => part.props.role === 'button' && part.props.onPress)[0]!));
};

test('opens the way to what is selected, unless told what is open', () => {
  render(<Tree data={data} selectionMode="single" selectedIds={['C']} />);
  expect(rows()).toEqual([false, false, true, false, false, false]);
  screen.unmount();
  render(<Tree data={data} selectionMode="single" selectedIds={['C']} defaultExpandedIds={[]} />);
  expect(rows()).toHaveLength(4);
});

test('reports each tap on a selection that its owner keeps empty, but none on a disabled node, which opens', () => {
  const onSelectionChange = jest.fn();
  const tree = (mode: string) => <Tree data={data} selectionMode={mode} selectedIds={[]} onSelectionChange={onSelectionChange} />;
  render(tree('single'));
  press('站');
  press('站');
  press('停用');
  expect(onSelectionChange.mock.calls).toEqual([[['P']], [['P']]]);
  expect(screen.getByText('表')).toBeTruthy();
  screen.rerender(tree('none'));
  press('站');
  expect(onSelectionChange).toHaveBeenCalledTimes(2);
});

test('keeps one or several ids itself, and says so after each change', () => {
  const onSelectionChange = jest.fn();
  const { rerender } = render(<Tree data={data} selectionMode="multiple" onSelectionChange={onSelectionChange} />);
  ['站', '懒', '站'].forEach(press);
  expect(onSelectionChange.mock.calls.flat()).toEqual([['P'], ['P', 'L'], ['L']]);
  rerender(<Tree data={data} selectionMode="single" onSelectionChange={onSelectionChange} />);
  ['站', '站'].forEach(press);
  expect(onSelectionChange.mock.calls.flat().slice(3)).toEqual([['P'], []]);
});

test('loads children when first opened; a node that fails says so and closes, and loads when it is opened again', async () => {
  const error = jest.spyOn(Messager, 'error').mockImplementation();
  const onLoadChildren = jest.fn<Promise<TreeNodeData[]>, [string]>().mockRejectedValueOnce(new Error('lost'));
  onLoadChildren.mockResolvedValue([{ id: 'L1', label: '迟' }]);
  render(<Tree data={data} onLoadChildren={onLoadChildren} />);
  await toggle('懒');
  expect(error).toHaveBeenCalledTimes(1);
  expect(screen.queryByLabelText('收起')).toBeNull();
  await toggle('懒');
  expect(screen.getByText('迟')).toBeTruthy();
  await toggle('懒');
  await toggle('懒');
  await toggle('空');
  expect(onLoadChildren.mock.calls).toEqual([['L'], ['L']]);
});

test('reads what is below an open node again after a pause, and below another once it is opened; what fails stays', async () => {
  const label = { current: '前' };
  const onLoadChildren = jest.fn(async (id: string) => [{ id: `${id}1`, label: label.current + id }]);
  const lazy = ['L', 'M'].map(id => ({ id, label: id, hasChildren: true }));
  render(<Tree data={lazy} onLoadChildren={onLoadChildren} />);
  await toggle('L');
  await toggle('M');
  await toggle('M');
  label.current = '后';
  await act(async () => catchUp());
  expect(onLoadChildren.mock.calls.flat()).toEqual(['L', 'M', 'L']);
  expect(screen.getByText('后L')).toBeTruthy();
  await toggle('M');
  expect(screen.getByText('后M')).toBeTruthy();
  onLoadChildren.mockRejectedValue(new Error('lost'));
  await act(async () => catchUp());
  expect(screen.getByText('后L')).toBeTruthy();
});

test('a row outside a tree says what is missing', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  expect(() => renderHook(useTreeContext)).toThrow('useTreeContext must be used within a TreeProvider');
});
