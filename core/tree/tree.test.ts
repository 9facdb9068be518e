import { GeneralDataSource, MatchedDataSource } from './dataSource';
import { isNodeCheckEnabled, type TreeNodeDescriptor } from './descriptor';
import { asyncIterateTreeData, composeFilter, iterateTreeData, type TreeFilter } from './iterateTreeData';
import { checkNode, expandNode, selectNode } from './keyChanges';
import { editKeys, toggleKey } from './keyList';
import { getMatchResult } from './matchTree';
import { getNodesFromNestedData } from './nestedData';
import { pinyinMatch } from './pinyinMatch';
import type { TreeNodeState } from './TreeNodeState';
import { TreeState } from './TreeState';

describe('walking', () => {
  const below: Record<string, string[] | undefined> = { A: ['A1', 'A2'], B: ['B1'], B1: [] };
  const asked: string[] = [];
  const data = { getRoots: () => ['A', 'B'], getChildren: (item: string) => [asked.push(item), below[item]][1] as string[] | undefined };
  const only =
    (skipped: string, answer: unknown): TreeFilter<string> =>
    item =>
      item === skipped ? answer : undefined;

  test.each([
    ['depth first', undefined, 'A A1 A2 B B1', '0 0,0 0,1 1 1,0'],
    ['level by level', 'bfs', 'A B A1 A2 B1', '0 1 0,0 0,1 1,0'],
    ['without what a filter refuses', only('A', false), 'B B1', '1 1,0'],
    ['without what lies below', { mode: 'bfs', filter: only('A', 'none-children') }, 'A B B1', '0 1 1,0'],
  ])('%s', async (_name, how, items, places) => {
    asked.length = 0;
    const visits = [...iterateTreeData(data, how)];
    expect(visits.map(([item]) => item).join(' ')).toBe(items);
    expect(visits.map(([, , indexes]) => indexes.join()).join(' ')).toBe(places);
    expect(visits.find(([item]) => item === 'B1')?.[1]).toEqual(['B', 'B1']);
    if (typeof how === 'object' || typeof how === 'function') expect(asked).not.toContain('A');

    const later = { getRoots: async () => data.getRoots(), getChildren: async (item: string) => below[item] };
    const same: string[] = [];
    for await (const [item] of asyncIterateTreeData(later, how)) same.push(item);
    expect(same.join(' ')).toBe(items);
  });

  test('what lies below is asked for only when the visitor wants more', () => {
    asked.length = 0;
    for (const [item] of iterateTreeData(data)) if (item === 'A1') break;
    expect(asked).toEqual(['A']);
  });

  test('a failure reaches the visitor, also from a promise', async () => {
    const broken = { getRoots: () => ['A'], getChildren: () => Promise.reject(new Error('lost')) };
    const walk = asyncIterateTreeData(broken);
    expect((await walk.next()).value?.[0]).toBe('A');
    await expect(walk.next()).rejects.toThrow('lost');
  });

  test('of several filters the first refusal ends the questions', () => {
    const last = jest.fn(() => true);
    const visit = ['A', ['A'], [0]] as const;
    expect(composeFilter(() => false, last)(...visit)).toBe(false);
    expect(last).not.toHaveBeenCalled();
    expect(composeFilter(() => 'none-children', last)(...visit)).toBe('none-children');
    expect(composeFilter<string>()(...visit)).toBe(true);
  });
});

test('key lists stay the same list when nothing changes', () => {
  const keys = ['A', 'B'];
  expect(toggleKey(keys, 'A', true)).toBe(keys);
  expect(toggleKey(keys, 'C', false)).toBe(keys);
  expect(editKeys(keys, next => next.delete('C'))).toBe(keys);
  expect(toggleKey(keys, 'A')).toEqual(['B']);
  expect(toggleKey(keys, 'C', true, false)).toEqual(['C']);
  // As many keys, but others.
  expect(editKeys(keys, next => next.add('C') && next.delete('A'))).toEqual(['B', 'C']);
});

interface Item {
  key: string;
  name?: string;
  isLeaf?: boolean;
  disabled?: boolean;
  children?: Item[];
}

function plant(data: Item[] | null, ...setup: Parameters<TreeState['setupDescriptor']>) {
  const tree = new TreeState<unknown>(data, getNodesFromNestedData);
  tree.setupDescriptor(setup[0]);
  return tree;
}
const keysOf = (nodes: readonly TreeNodeState[]) => nodes.map(({ key }) => key).join(' ');

describe('rows', () => {
  const data: Item[] = [
    { key: 'P', children: [{ key: 'A', children: [{ key: 'leaf', isLeaf: true }] }, { key: 'B' }] },
    { key: 'Q', children: [] },
  ];

  test('show what is open, and know their place', () => {
    const tree = plant(data, { expandedKeys: ['P'] });
    expect(keysOf(tree.visibleFlatData)).toBe('P A B Q');
    expect(['P', 'Q', 'leaf'].map(key => tree.getFlatIndex(tree.getNodeState(key)!))).toEqual([0, 3, -1]);
    tree.setupDescriptor({ filter: ({ key }) => key !== 'A' });
    expect(keysOf(tree.visibleFlatData)).toBe('P B Q');
    expect(tree.getFlatSize(undefined, null)).toBe(5);
  });

  test('open the way to an open leaf, and close with all below', () => {
    const tree = plant(data, { expandedKeys: ['leaf'], autoExpandParent: true });
    expect(keysOf(tree.visibleFlatData)).toBe('P A leaf B Q');
    tree.setupDescriptor({ expandedKeys: expandNode(tree, 'B', true) });
    expect(tree.expandedKeys).toEqual(['leaf', 'P', 'B']);
    expect(expandNode(tree, 'P', false)).toEqual([]);
    expect(expandNode(tree, 'leaf', false)).toBe(tree.expandedKeys);
  });

  test('are built as far as they are needed', () => {
    const asked: (string | undefined)[] = [];
    const tree = new TreeState<Item>(data, parent => {
      asked.push(parent?.key);
      return (parent ? parent.data?.children : data)?.map(item => ({ ...item, data: item }));
    });
    expect(keysOf(tree.visibleFlatData)).toBe('P Q');
    expect(asked).toEqual([undefined, 'P', 'Q']);
    expect(tree.getNodeState('leaf', true)).toBeUndefined();
    expect(tree.getNodeState('leaf')?.path.map(({ key }) => key)).toEqual(['P', 'A', 'leaf']);
  });

  test('do without data, without keys and without names', () => {
    expect(plant(null, {}).rootNodes).toBeUndefined();
    expect(plant(null, {}).visibleFlatData).toEqual([]);
    expect(plant([], {}).rootNodes).toEqual([]);
    const tree = new TreeState([{}, null, { children: 'none' }], getNodesFromNestedData);
    expect(new Set(tree.visibleFlatData.map(({ key }) => key)).size).toBe(3);
    expect(getMatchResult(tree, 'x').paths.size).toBe(0);
  });

  test('are selected one at a time or several, but not when disabled', () => {
    const tree = plant([{ key: 'A' }, { key: 'B' }, { key: 'D', disabled: true }], { selectedKeys: ['A'] });
    expect(selectNode(tree, 'B')).toEqual(['B']);
    expect(selectNode(tree, 'B', true, { multiple: true })).toEqual(['A', 'B']);
    expect(selectNode(tree, 'A', true)).toBe(tree.selectedKeys);
    expect(selectNode(tree, 'D')).toBe(tree.selectedKeys);
    expect(selectNode(tree, 'D', undefined, { force: true })).toEqual(['D']);
  });
});

describe('checks', () => {
  const branch: Item[] = [
    {
      key: 'P',
      children: [
        { key: 'A', children: [{ key: 'A1' }, { key: 'A2' }] },
        { key: 'B' },
        { key: 'D', disabled: true, children: [{ key: 'D1' }] },
      ],
    },
  ];
  const look = (tree: TreeState) =>
    tree
      .getFlatData(undefined, null)
      .map(({ key, checked, halfChecked }) => (checked ? `${key}+` : halfChecked ? `${key}~` : key))
      .join(' ');

  test('go down to all that can be checked, and up again when one is taken back', () => {
    const tree = plant(branch, { checkable: true });
    tree.setupDescriptor({ checkedKeys: checkNode(tree, 'P') });
    expect(tree.checkedKeys).toEqual(['P', 'A', 'A1', 'A2', 'B']);
    tree.setupDescriptor({ checkedKeys: checkNode(tree, 'A1') });
    expect(tree.checkedKeys).toEqual(['A2', 'B']);
    expect(look(tree)).toBe('P~ A~ A1 A2+ B+ D D1');
  });

  test('stored before the children were loaded survive taking back one of them', () => {
    const tree = plant(branch, { checkable: true, checkedKeys: ['P'] });
    expect(look(tree)).toBe('P+ A+ A1+ A2+ B+ D D1');
    const next = checkNode(tree, 'A1');
    expect(new Set(next)).toEqual(new Set(['A2', 'B']));
    // One key goes and one comes: a change all the same.
    const small = plant([{ key: 'P', children: [{ key: 'A' }, { key: 'B' }] }], { checkable: true, checkedKeys: ['P'] });
    expect(checkNode(small, 'A')).toEqual(['B']);
  });

  test('stay where they are put in independent mode, and half-checks where the caller says', () => {
    const tree = plant(branch, { checkable: true, checkIndependent: true, halfCheckedKeys: ['B'] });
    tree.setupDescriptor({ checkedKeys: checkNode(tree, 'P') });
    expect(look(tree)).toBe('P+ A A1 A2 B~ D D1');
  });

  test('follow the rules in any tree', () => {
    let seed = 7;
    const random = (below: number) => (seed = (seed * 48271) % 2147483647) % below;
    const grow = (levels: number, key: string): Item[] =>
      Array.from({ length: random(4) + (levels === 4 ? 1 : 0) }, (_, index) => ({
        key: `${key}${index}`,
        disabled: random(5) === 0,
        children: levels ? grow(levels - 1, `${key}${index}`) : undefined,
      }));

    for (let round = 0; round < 150; round++) {
      const tree = plant(grow(4, 'n'), { checkable: true });
      const nodes = tree.getFlatData(undefined, null);
      tree.setupDescriptor({ checkedKeys: nodes.filter(() => random(4) === 0).map(({ key }) => key) });
      const enabled = (node: TreeNodeState) => (node.children ?? []).filter(isNodeCheckEnabled);
      const isStored = (node: TreeNodeState) => tree.checkedKeys.includes(node.key);
      const inherits = (node: TreeNodeState): boolean =>
        isStored(node) || (isNodeCheckEnabled(node) && !!node.parent && isNodeCheckEnabled(node.parent) && inherits(node.parent));
      const isChecked = (node: TreeNodeState): boolean =>
        inherits(node) || (isNodeCheckEnabled(node) && enabled(node).length > 0 && enabled(node).every(isChecked));
      const isHalf = (node: TreeNodeState): boolean =>
        isNodeCheckEnabled(node) && (enabled(node).some(isHalf) || new Set(enabled(node).map(isChecked)).size === 2);
      const look = () => nodes.map(node => [node.key, node.checked, node.halfChecked]);
      expect(look()).toEqual(nodes.map(node => [node.key, isChecked(node), isHalf(node)]));

      // A tap changes its node with what is below, and no end of the tree elsewhere.
      const tapped = nodes[random(nodes.length)]!;
      if (!isNodeCheckEnabled(tapped)) continue;
      const others = nodes.filter(node => !node.path.includes(tapped) && enabled(node).length === 0);
      const before = others.map(({ checked }) => checked);
      const was = tapped.checked;
      tree.setupDescriptor({ checkedKeys: checkNode(tree, tapped.key) });
      expect(tapped.checked).toBe(!was);
      expect(others.map(({ checked }) => checked)).toEqual(before);
      expect(look()).toEqual(nodes.map(node => [node.key, isChecked(node), isHalf(node)]));
    }
  });

  test('work in a tree as deep as it is large', () => {
    const depth = 50_000;
    const deep = (parent: TreeNodeState | undefined): TreeNodeDescriptor[] => {
      const level = parent ? parent.level + 1 : 0;
      return level < depth ? [{ key: `n${level}`, name: `${level}` }] : [];
    };
    const tree = new TreeState({}, deep);
    tree.setupDescriptor({ checkable: true });
    const { paths, ancestors } = getMatchResult(tree, `${depth - 1}`);
    expect([paths.size, ancestors.size]).toEqual([depth, depth - 1]);
    tree.setupDescriptor({ checkedKeys: [`n${depth - 1}`], expandedKeys: [...ancestors] });
    expect(tree.visibleFlatData.every(({ checked }) => checked)).toBe(true);
    tree.setupDescriptor({ checkedKeys: checkNode(tree, 'n0') });
    expect(tree.checkedKeys).toEqual([]);
  });
});

describe('searching by pinyin', () => {
  const middle = [['zhong'], ['guo'], ['ren']];
  test.each([
    [middle, 'zhongguo', [0, 1]],
    [middle, 'ZG', [0, 1]],
    [middle, 'zhongg', [0, 1]],
    [middle, 'guoren', [1, 2]],
    [middle, 'zgr', [0, 2]],
    [middle, 'zhg', undefined],
    [middle, 'ongguo', undefined],
    [middle, '', undefined],
    [[['zhong'], ['zhong'], ['guo']], 'zhongguo', undefined],
    [[['chang', 'zhang']], 'zhang', [0, 0]],
    [[['chang', 'zhang']], 'c', [0, 0]],
    [[['zhao', 'zhang']], 'zhang', undefined],
    [[['', 'guo']], 'g', [0, 0]],
  ])('%j holds %s at %j', (pinyin, query, range) => {
    expect(pinyinMatch(pinyin, query)).toEqual(range);
  });

  test('a matched source leads to the hits and marks them', () => {
    const table = {
      a: { name: '一号站', children: ['b', 'c'] },
      b: { name: '中国', pinyin: [['zhong'], ['guo']] },
      c: { name: 'zg-2' },
      d: { name: '二号站', children: ['e'] },
      e: {},
    };
    const found = new MatchedDataSource(
      GeneralDataSource.of<string, { name?: string; pinyin?: string[][]; children?: string[] }>(table, ['a', 'd']),
      'zg',
    );
    expect(found.nextIdentifies()).toEqual(['a']);
    expect(found.nextIdentifies('a')?.map(key => found.get(key)?.matched)).toEqual([
      [0, 1],
      [0, 1],
    ]);
    expect(found.get('a')).toBe(found.get('a'));
    expect(found.get('a')?.matched).toBeUndefined();
  });
});
