import { deriveChecks, type DerivedChecks } from './deriveChecks';
import {
  EMPTY_TREE_STATE_DESCRIPTOR,
  isNodeCheckEnabled,
  type TreeNodeFilter,
  type TreeNodeSource,
  type TreeStateDescriptor,
} from './descriptor';
import { flattenTree } from './flattenTree';
import { keySet } from './keyList';
import { TreeNodeState } from './TreeNodeState';

const fields = [...(Object.keys(EMPTY_TREE_STATE_DESCRIPTOR) as (keyof TreeStateDescriptor)[]), 'halfCheckedKeys', 'filter'] as const;

/**
 * The nodes of a tree and what a few key lists make of them. It holds no list of its own: whoever draws the
 * tree hands over the current ones with `setupDescriptor`.
 */
export class TreeState<D = unknown> {
  descriptor: TreeStateDescriptor<D> = EMPTY_TREE_STATE_DESCRIPTOR;
  readonly nodeMap = new Map<string, TreeNodeState<D>>();
  /** Branches that were not looked into yet. */
  readonly endpointMap = new Map<string, TreeNodeState<D>>();

  private roots?: { nodes?: readonly TreeNodeState<D>[] };
  private rows?: readonly TreeNodeState<D>[];
  private opened?: ReadonlySet<TreeNodeState<D>>;
  private derived?: DerivedChecks<D>;
  private readonly inherited = new Map<TreeNodeState<D>, boolean>();

  /** Without data (null) there is no tree, and the source is not asked. */
  constructor(
    readonly data: unknown,
    private readonly source: TreeNodeSource<D>,
  ) {}

  get expandedKeys() {
    return this.descriptor.expandedKeys;
  }
  get selectedKeys() {
    return this.descriptor.selectedKeys;
  }
  get checkedKeys() {
    return this.descriptor.checkedKeys;
  }

  /**
   * Lays `change` over the current descriptor and forgets what followed from the fields that differ.
   * Answers the descriptor now in force: the same record when nothing differs.
   */
  setupDescriptor(change: Partial<TreeStateDescriptor<D>>) {
    const last = this.descriptor;
    const given = Object.entries({ ...last, ...change }).filter(([, value]) => value != null);
    const next: TreeStateDescriptor<D> = { ...EMPTY_TREE_STATE_DESCRIPTOR, ...Object.fromEntries(given) };
    const differs = (...fields: (keyof TreeStateDescriptor)[]) => fields.some(field => next[field] !== last[field]);

    if (differs('expandedKeys', 'autoExpandParent')) this.opened = undefined;
    if (differs('expandedKeys', 'autoExpandParent', 'filter')) this.rows = undefined;
    if (differs('checkedKeys', 'checkIndependent', 'disabled', 'checkable')) {
      this.derived = undefined;
      this.inherited.clear();
    }
    if (differs(...fields)) this.descriptor = next;
    return this.descriptor;
  }

  /** The root nodes; absent when the source knows none, which it is asked once. */
  get rootNodes() {
    return (this.roots ??= { nodes: this.buildNodes() }).nodes;
  }

  getNodes(parent?: TreeNodeState<D>) {
    return parent ? parent.children : this.rootNodes;
  }

  getNodeDescriptors(parent?: TreeNodeState<D>) {
    return this.data === null ? undefined : (this.source(parent, this.data) ?? undefined);
  }

  buildNodes(parent?: TreeNodeState<D>): readonly TreeNodeState<D>[] | undefined {
    return this.getNodeDescriptors(parent)?.map((descriptor, index) => new TreeNodeState<D>(this, descriptor, index, parent));
  }

  /** Called by every new node. */
  setupNodeState(node: TreeNodeState<D>) {
    this.nodeMap.set(node.key, node);
    if (!node.isLeaf) this.endpointMap.set(node.key, node);
    if (node.parent) this.endpointMap.delete(node.parent.key);
  }

  /** Looks into branches that were not opened yet, too, unless only nodes already built will do. */
  getNodeState(key: string, builtOnly = false) {
    const known = this.nodeMap.get(key);
    if (known || builtOnly) return known;
    this.buildBranches(() => this.nodeMap.has(key));
    return this.nodeMap.get(key);
  }

  /** Every node that the source knows, in no order. */
  getAllNodes(): Iterable<TreeNodeState<D>> {
    this.buildBranches(() => false);
    return this.nodeMap.values();
  }

  private buildBranches(isEnough: () => boolean) {
    if (isEnough() || !this.rootNodes) return;
    // The map grows while the loop goes through it.
    for (const [key, node] of this.endpointMap) {
      if (isEnough()) return;
      this.getNodes(node);
      this.endpointMap.delete(key);
    }
  }

  isNodeSelectable() {
    return this.descriptor.selectable;
  }
  isNodeCheckable() {
    return this.descriptor.checkable;
  }
  isNodeDisabled() {
    return this.descriptor.disabled;
  }
  isNodeSelected(node: TreeNodeState<D>) {
    return keySet(this.descriptor.selectedKeys).has(node.key);
  }
  isNodeLoading(node: TreeNodeState<D>) {
    return this.descriptor.loadingKeys.includes(node.key);
  }

  isNodeExpanded(node: TreeNodeState<D>): boolean {
    const { expandedKeys, autoExpandParent } = this.descriptor;
    return keySet(expandedKeys).has(node.key) || (autoExpandParent && (this.opened ??= this.getAbove(expandedKeys)).has(node));
  }

  isNodeChecked(node: TreeNodeState<D>): boolean {
    const { checkedKeys, checkIndependent } = this.descriptor;
    if (keySet(checkedKeys).has(node.key)) return true;
    if (checkIndependent || !checkedKeys.length || !isNodeCheckEnabled(node)) return false;
    return this.inheritsCheck(node) || this.getDerived().checked.has(node);
  }

  isNodeHalfChecked(node: TreeNodeState<D>): boolean {
    const { checkedKeys, checkIndependent, halfCheckedKeys } = this.descriptor;
    if (halfCheckedKeys) return keySet(halfCheckedKeys).has(node.key);
    if (checkIndependent || !checkedKeys.length || !isNodeCheckEnabled(node)) return false;
    return !this.isNodeChecked(node) && this.getDerived().halfChecked.has(node);
  }

  /** Whether a check is stored above the node, with nothing between that checks skip. */
  private inheritsCheck(node: TreeNodeState<D>) {
    const stored = keySet(this.descriptor.checkedKeys);
    const passed: TreeNodeState<D>[] = [];
    let at: TreeNodeState<D> | undefined = node;
    while (at && isNodeCheckEnabled(at) && !stored.has(at.key) && !this.inherited.has(at)) {
      passed.push(at);
      at = at.parent;
    }
    const answer = !!at && isNodeCheckEnabled(at) && (this.inherited.get(at) ?? true);
    passed.forEach(one => this.inherited.set(one, answer));
    return answer;
  }

  private getDerived() {
    return (this.derived ??= deriveChecks(keySet(this.descriptor.checkedKeys), key => this.getNodeState(key)));
  }

  private getAbove(keys: readonly string[]) {
    const above = new Set<TreeNodeState<D>>();
    for (const key of keys) {
      for (let parent = this.getNodeState(key)?.parent; parent && !above.has(parent); { parent } = parent) above.add(parent);
    }
    return above;
  }

  /** The rows that show, from top to bottom. */
  get visibleFlatData() {
    return this.prepareVisibleFlatData();
  }
  prepareVisibleFlatData() {
    return (this.rows ??= this.getFlatData());
  }

  /** The rows under a node, or of the whole tree: those that show, or with a filter all that it lets through (null: all). */
  getFlatData(node?: TreeNodeState<D>, filter?: TreeNodeFilter<D> | null): TreeNodeState<D>[] {
    const accepts = filter === undefined ? this.descriptor.filter : filter;
    const below = (parent?: TreeNodeState<D>) => {
      // Built for a closed row, too: it must know whether it has children or must load them.
      const nodes = this.getNodes(parent);
      if (filter === undefined && parent && !parent.expanded) return undefined;
      return accepts ? nodes?.filter(child => accepts(child)) : nodes;
    };
    return flattenTree(below(node), below, child => child);
  }

  getFlatSize(node?: TreeNodeState<D>, filter?: TreeNodeFilter<D> | null) {
    return this.getFlatData(node, filter).length;
  }

  /** The row number of a node; -1 when it does not show. */
  getFlatIndex(node: TreeNodeState<D>, filter?: TreeNodeFilter<D> | null) {
    return (filter === undefined ? this.visibleFlatData : this.getFlatData(undefined, filter)).indexOf(node);
  }
}
