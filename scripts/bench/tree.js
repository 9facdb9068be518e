// Compares the tree's search and checking with the least work that touches every node. Nodes are
// grown once and shared by both sides: `use` works on the `TreeState` built from them, `walk` on
// the plain nested data. Building the tree stays outside the timing.
require('tsx/cjs');
const { checkNode } = require('../../core/tree/keyChanges');
const { getMatchResult } = require('../../core/tree/matchTree');
const { getNodesFromNestedData } = require('../../core/tree/nestedData');
const { TreeState } = require('../../core/tree/TreeState');
const compare = require('../lib/compare');

const BRANCHES = [50, 10, 10, 10]; // some 55,000 nodes
const ROUNDS = 150;

let count = 0;
const grow = level => {
  const number = count++;
  // Past the last entry of `BRANCHES` there are no children, which ends the recursion: 1 + 50 +
  // 500 + 5,000 + 50,000 makes 55,551 nodes.
  const children = Array.from({ length: BRANCHES[level] ?? 0 }, () => grow(level + 1));
  return { key: `DEVICE_${number}`, name: `${number}号配电房`, isLeaf: !children.length, children };
};

/** Searching a built tree and checking its root, over a plain walk that puts the same keys into a set. */
async function measure() {
  const roots = [grow(0)];
  const tree = new TreeState(roots, getNodesFromNestedData);
  tree.setupDescriptor({ checkable: true });
  getMatchResult(tree, '-');

  const use = () => {
    // Takes back the check of the round before, so that each round starts from an unchecked root.
    tree.setupDescriptor({ checkedKeys: [] });
    const { ancestors } = getMatchResult(tree, '77');
    tree.setupDescriptor({ checkedKeys: checkNode(tree, roots[0].key) });
    if (!ancestors.size || !tree.rootNodes[0].checked) throw new Error('Nothing was found or checked.');
  };
  const walk = () => {
    const keys = new Set();
    const visit = nodes => {
      for (const node of nodes) {
        keys.add(node.key);
        visit(node.children);
      }
    };
    visit(roots);
    if (keys.size !== count) throw new Error('A node was left out.');
  };

  const timed = run => () => {
    const from = performance.now();
    run();
    return performance.now() - from;
  };
  return compare(ROUNDS, timed(use), timed(walk));
}

module.exports = [{ name: 'tree', aim: 2, needs: [], measure }];
