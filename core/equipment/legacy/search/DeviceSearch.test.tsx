/*
 * Drives DeviceSearch through its text field, on a store with the device module, and checks what
 * is drawn and what onSubmit receives. Each test calls open first, which draws the screen and
 * loads a small tree for local matching. The first test covers hits and pressed rows, the second
 * the history of submitted texts.
 */
import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { draw, settle } from '~/core/testing/draw';

import { deviceModule } from '../deviceModule';
import { nodesLoaded } from '../slice';
import { DeviceSearch } from './DeviceSearch';

const field = () => screen.getByPlaceholderText('搜索设备');
const type = (text: string, time?: number) => settle(() => fireEvent.changeText(field(), text), time);

async function open() {
  const onSubmit = jest.fn();
  const store = await draw({ index: () => <DeviceSearch treeViewName="tree" onSubmit={onSubmit} /> }, { modules: [deviceModule] });
  // The service has put this one below itself.
  const leaf = { viewId: 3, name: '集中器柜', children: [{ viewId: 3, name: '集中器柜' }] };
  const top = { viewId: 1, name: '一厂', children: [{ viewId: 2, name: '东楼', children: [leaf] }] };
  // The screen reads the top level under the user's own organisation, so orgNo must match it or
  // there is no local source.
  await settle(() => store.dispatch(nodesLoaded({ treeViewName: 'tree', orgNo: '1000' }, [top])));
  return onSubmit;
}

test('local hits follow each key, remote ones come after a rest and only for their own text', async () => {
  const onSubmit = await open();
  await type('集中器');
  // Stored again below itself, the leaf ends with '3' as its parentId. The names still come right
  // because they follow the walk down from the top.
  expect(screen.getByText('东楼/一厂')).toBeTruthy();
  expect(screen.queryByText('远程记录')).toBeNull();
  fireEvent.press(screen.getByLabelText('链接'));
  expect(onSubmit).toHaveBeenLastCalledWith({
    text: '集中器',
    link: true,
    localItem: expect.objectContaining({ key: '3', matched: [0, 2] }),
  });

  await settle(undefined, 1000);
  fireEvent.press(screen.getByText('恒润食品集中器'));
  expect(onSubmit).toHaveBeenLastCalledWith({ text: '集中器', remoteItem: expect.objectContaining({ name: '恒润食品集中器' }) });
  // No local name matches, and the stored remote hits still belong to 集中器, so both sections
  // vanish.
  await type('集中器甲');
  expect(screen.getByText('没有相符的设备')).toBeTruthy();
});

test('the history keeps each submitted text once, and an entry submits without searching', async () => {
  const onSubmit = await open();
  // The empty text reaches onSubmit but not the history, and the second 甲 adds nothing there.
  for (const text of ['甲', '', '乙', '甲']) {
    await type(text);
    await settle(() => fireEvent(field(), 'submitEditing'));
  }
  await type('');
  expect(screen.getAllByText(/^[甲乙]$/).map(chip => chip.props.children)).toEqual(['甲', '乙']);
  await settle(() => fireEvent.press(screen.getByText('乙')));
  expect(onSubmit.mock.calls.map(([{ text }]) => text)).toEqual(['甲', '', '乙', '甲', '乙']);
  await settle(() => fireEvent.press(screen.getByText('清空搜索历史')));
  expect(screen.queryByText('搜索历史')).toBeNull();
});
