/*
 * Tests both kinds of tree by pressing rows and reading back key lists. The first half draws a
 * `TreeList` through `draw`, whose handle shows what is expanded, selected, checked and loading;
 * one test puts the search overlay around it. The second half draws a `TreeProvider` with a list
 * of `TreeField` rows, catches the value each row receives and calls its methods directly. The
 * last test calls `treeReducer` without drawing, because it checks object identity.
 */
import '~/core/testing/listSizes';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { ActivityIndicator, Text } from 'react-native';

import { TreeSearchOverlay } from '~/core/pick/TreeSearchOverlay';
import { GeneralDataSource } from '~/core/tree/dataSource';
import { few } from '~/core/tree/samples';

import { CommonTreeNode } from './CommonTreeNode';
import { TreeField, type TreeFieldValue } from './TreeField';
import { TreeList, type TreeListHandle, type TreeListProps } from './TreeList';
import { TreeNodeArrow } from './TreeNodeArrow';
import { TreeProvider, type TreeProviderProps } from './TreeProvider';
import { TreeProviderList } from './TreeProviderList';
import { treeReducer } from './treeReducer';

// Runs once, before `beforeEach` puts in fake timers, so the wait for the font happens on real
// ones.
beforeAll(async () => {
  render(<TreeNodeArrow />);
  await act(async () => {}); // the icons' font arrives
});
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const press = (text: string) => fireEvent.press(screen.getByText(text));
/**
 * Finds a row by a text inside it that is exactly the name. The `!` hides that the result is
 * undefined when no row matches, which is what lets `toBeTruthy` check that a row is there.
 */
const row = (name: string) =>
  screen.getAllByRole('treeitem').find(item => item.findAllByType(Text).some(text => text.props.children === name))!;

/** Draws a tree and hands out its handle, which knows what is open and selected. */
function draw(props: TreeListProps) {
  // `keys` reads the handle at the moment of the call, so call it again after each step. `change`
  // replaces the whole set of properties: one that is left out of `next` is gone, not kept from
  // before.
  const tree = createRef<TreeListHandle>();
  const { rerender } = render(<TreeList {...props} ref={tree} />);
  return { tree, change: (next: TreeListProps) => rerender(<TreeList {...next} ref={tree} />), keys: () => tree.current!.state.descriptor };
}

describe('a tree list', () => {
  test.each([
    ['the name selects, the row opens', {}, [], ['north']],
    ['in a directory the row does both', { directory: true }, ['north'], ['north']],
  ])('%s', (_name, props, expandedKeys, selectedKeys) => {
    const { keys } = draw({ data: few, ...props });
    press('城北供电所');
    expect(keys()).toMatchObject({ expandedKeys, selectedKeys });
  });

  test('a disabled branch opens, but is neither selected nor checked', () => {
    // `defaultExpandParent` adds the parent behind the given key, hence room2 before north. The
    // press then closes room2 and leaves north alone in the list.
    const { keys } = draw({ data: few, checkable: true, defaultExpandedKeys: ['room2'], defaultExpandParent: true });
    expect(keys().expandedKeys).toEqual(['room2', 'north']);
    press('二号配电房（停用）');
    expect(keys()).toMatchObject({ expandedKeys: ['north'], selectedKeys: [], checkedKeys: [] });
  });

  test('an owner decides on its list, and lets go of it where the tree would be', () => {
    const onNodeExpand = jest.fn();
    const props = { data: few, onNodeExpand, directory: true };
    // An empty list still counts as given, so the owner holds it. The press only proposes north
    // through the event, and the drawn list stays empty.
    const { change, keys } = draw({ ...props, expandedKeys: [] });
    press('城北供电所');
    expect(onNodeExpand.mock.calls[0][0]).toMatchObject({ nextExpandedKeys: ['north'], prevExpandedKeys: [], expanded: true });
    expect(keys().expandedKeys).toEqual([]);
    // Without `expandedKeys` the tree goes on from the proposal it kept, so north is open with no
    // second press.
    change(props);
    expect(keys().expandedKeys).toEqual(['north']);
    expect(screen.getByText('一号配电房')).toBeTruthy();
  });

  test('a change can be forbidden, and two in one go both count', () => {
    const { tree, keys } = draw({
      data: few,
      multipleSelect: true,
      onNodeSelect: event => event.node.key === 'north' && event.preventDefault(),
    });
    // The three calls come before any new drawing, so each has to build on the list the one before
    // it left. North is refused by its handler; south and then room1 are added, in that order.
    act(() => ['north', 'south', 'room1'].forEach(key => tree.current!.select(key)));
    expect(keys().selectedKeys).toEqual(['south', 'room1']);
  });

  test('a load marks its node until it ends, and can be repeated when it failed', async () => {
    // Each load leaves its two ends here, so the test decides when and how it finishes.
    const loads: { resolve: () => void; reject: (error: Error) => void }[] = [];
    const onLoadNodes = jest.fn(() => new Promise<void>((resolve, reject) => loads.push({ resolve, reject })));
    const { keys } = draw({ data: [{ key: 'a', name: '甲组' }], onLoadNodes, directory: true });
    expect(onLoadNodes).not.toHaveBeenCalled();
    press('甲组');
    expect(keys()).toMatchObject({ loadingKeys: ['a'], expandedKeys: ['a'] });
    expect(row('甲组').findAllByType(ActivityIndicator)).toHaveLength(1);
    await act(async () => loads[0]!.reject(new Error('lost')));
    expect(keys().loadingKeys).toEqual([]);
    // After the failure the node is still open: this press closes it, and the next opens it and
    // loads again, which makes two calls in all.
    press('甲组');
    press('甲组');
    expect(onLoadNodes).toHaveBeenCalledTimes(2);
  });

  test('loads that overlap each take their own mark away, though every reply brings new data', async () => {
    const ends: (() => void)[] = [];
    const onLoadNodes = () => new Promise<void>(resolve => ends.push(resolve));
    // Builds new objects on every call, so `change` brings a new data list and with it a new tree
    // state while both loads are still running.
    const groups = () => ['甲组', '乙组'].map(name => ({ key: name, name }));
    const { keys, change } = draw({ data: groups(), onLoadNodes, directory: true });
    press('甲组');
    press('乙组');
    change({ data: groups(), onLoadNodes });
    // The first load began in the replaced tree, yet its end must take just its own key out of the
    // present list and leave the other one.
    await act(async () => ends[0]!());
    expect(keys().loadingKeys).toEqual(['乙组']);
    await act(async () => ends[1]!());
    expect(keys().loadingKeys).toEqual([]);
  });

  test('asks once for root nodes that are missing', () => {
    const onLoadNodes = jest.fn();
    const { change } = draw({ onLoadNodes });
    // Going from no data to an empty list must not ask again. The one call has undefined as its
    // node, which stands for the root.
    change({ onLoadNodes, data: [] });
    expect(onLoadNodes.mock.calls).toEqual([[undefined]]);
  });

  test('can be written as elements', () => {
    // React turns the element key 1 into the text '1', so the expanded key has to be written as
    // text.
    draw({
      defaultExpandedKeys: ['1'],
      children: (
        <TreeList.Node key={1} name="站">
          <TreeList.Node key="room" name="房" isLeaf />
        </TreeList.Node>
      ),
    });
    expect(row('站')).toBeTruthy();
    expect(row('房')).toBeTruthy();
  });
});

test('a search narrows the tree to its hits, until it is cancelled', () => {
  const onSearch = jest.fn();
  render(
    <TreeSearchOverlay onSearch={onSearch}>
      {({ searchText, expandedKeys, filter, onTreeStateChange, onNodeExpand }) => (
        <TreeList
          data={few}
          {...{ expandedKeys, filter, onTreeStateChange, onNodeExpand }}
          renderNode={node => <CommonTreeNode {...node} match={searchText} />}
        />
      )}
    </TreeSearchOverlay>,
  );
  fireEvent.changeText(screen.getByPlaceholderText('搜索'), '进线柜');
  // The hit shows together with the two rows above it; closing the nearer one hides the hit and
  // leaves two.
  expect(screen.getAllByRole('treeitem')).toHaveLength(3);
  expect(screen.getByText('进线柜').props.style).toMatchObject({ color: '#FF4D4F' });
  // The user closes a branch: the filter stays, what is open is the tree's again.
  fireEvent.press(row('二号配电房（停用）'));
  expect(screen.getAllByRole('treeitem')).toHaveLength(2);
  fireEvent(screen.getByPlaceholderText('搜索'), 'submitEditing', { nativeEvent: { text: '城' } });
  // Typing reports the text without a flag, while submitting passes true as well.
  expect(onSearch.mock.calls).toEqual([
    ['进线柜', undefined],
    ['城', true],
  ]);
  press('取消');
  expect(screen.getByText('城南供电所')).toBeTruthy();
});

describe('a tree of separate pieces', () => {
  type Node = { name: string; children?: string[] };
  const source = GeneralDataSource.of<string, Node>({ a: { name: '甲', children: ['b'] }, b: { name: '乙' }, c: { name: '丙' } }, [
    'a',
    'c',
  ]);
  // Holds the latest value each row was drawn with. A row that has not been drawn has no entry, so
  // b can be used only after a is expanded.
  const fields: Record<string, TreeFieldValue<string, Node>> = {};
  const drawn = jest.fn();
  const field = (value: TreeFieldValue<string, Node>) => {
    fields[value.identifier] = value;
    drawn(value.identifier);
    return <Text>{value.node?.name}</Text>;
  };
  const item = ({ item: { identifier } }: { item: { identifier: string } }) => <TreeField identifier={identifier}>{field}</TreeField>;
  const list = <TreeProviderList renderItem={item} />;
  const open = (props: Partial<TreeProviderProps<string, Node>>) =>
    render(
      <TreeProvider dataSource={source} {...props}>
        {list}
      </TreeProvider>,
    );

  test('selects one, tells the screen, and draws again only what changed', () => {
    const onTreeStateChange = jest.fn();
    open({ onTreeStateChange, selectable: ({ key }) => key !== 'c' });
    expect(onTreeStateChange).not.toHaveBeenCalled();
    act(() => fields.a!.expand());
    act(() => fields.b!.select());
    // At this point b is selected. Moving the selection to a changes those two rows, so c must not
    // be drawn again.
    drawn.mockClear();
    act(() => fields.a!.select(true));
    expect(drawn.mock.calls.flat().sort()).toEqual(['a', 'b']);
    // With an explicit true the `selectable` test is asked and refuses c, so a stays selected. The
    // call without a flag further down is not put to that test and does move the selection to c.
    act(() => fields.c!.select(true));
    expect(onTreeStateChange.mock.lastCall[0]).toMatchObject({ selected: ['a'], expanded: ['a'] });
    act(() => fields.c!.select());
    expect(onTreeStateChange.mock.lastCall[0].selected).toEqual(['c']);
  });

  test('a node is busy while its task runs, however it ends', async () => {
    open({});
    let fail!: (error: Error) => void;
    // The promise's function runs at once, so `fail` is set before `act` returns and can be called
    // below.
    act(() => fields.a!.handle(() => new Promise((_, reject) => (fail = reject)), 'load'));
    expect(fields.a!.pendingTask).toEqual(['load']);
    await act(async () => fail(new Error('lost')));
    expect(fields.a!.pending).toBe(false);
    act(() =>
      fields.a!.handle(() => {
        // Thrown before there is a promise to follow: the error must not leave `handle`, and no
        // mark may stay behind.
        throw new Error('at once');
      }),
    );
    expect(fields.a!.pending).toBe(false);
  });

  test('a tree that no longer selects several keeps the last one; what says nothing new changes nothing', () => {
    const meta = { treeName: 't' };
    const register = (multiSelect: boolean) => ({ type: 'tree/register' as const, meta, payload: { dataSource: source, multiSelect } });
    let state = treeReducer<string, Node>({}, register(true));
    // Without flags each key toggles, which gives a, b, c. Registering for single selection then
    // keeps the last, c.
    state = treeReducer(state, { type: 'tree/select', meta, payload: ['a', 'b', 'c'].map(key => ({ key })) });
    expect(treeReducer(state, register(false)).t!.selected).toEqual(['c']);
    // `toBe` matters from here on: an equal copy would fail, since callers take a new object for a
    // change.
    expect(treeReducer(state, register(true))).toBe(state);
    expect(treeReducer(state, { type: 'tree/expand', meta: { treeName: 'other' }, payload: [{ key: 'a' }] })).toBe(state);
    expect(treeReducer(state, { type: 'tree/pending', meta: { ...meta, taskKey: 'load' }, payload: false })).toBe(state);
    expect(treeReducer(state, { type: 'auth/logout' })).toBe(state);
  });
});
