import type { TreeNodeDescriptor } from './descriptor';
import type { TreeState } from './TreeState';

/** One node of a tree state. Its children are built when first asked for. */
export class TreeNodeState<D = unknown> {
  readonly key: string;
  readonly level: number;
  private built?: readonly TreeNodeState<D>[];

  constructor(
    private readonly tree: TreeState<D>,
    readonly descriptor: TreeNodeDescriptor<D>,
    readonly index: number,
    readonly parent?: TreeNodeState<D>,
  ) {
    this.key = descriptor.key ?? `${parent?.key ?? ''}/${index}`;
    this.level = parent ? parent.level + 1 : 0;
    tree.setupNodeState(this);
  }

  get name() {
    return this.descriptor.name;
  }
  get isLeaf() {
    return !!this.descriptor.isLeaf;
  }
  get data() {
    return this.descriptor.data;
  }

  /** From the root down to this node. */
  get path(): TreeNodeState<D>[] {
    const path: TreeNodeState<D>[] = [this];
    for (let { parent } = this; parent; { parent } = parent) path.push(parent);
    return path.reverse();
  }

  /** Absent while the source knows none, and for a leaf. */
  get children() {
    if (!this.built && !this.isLeaf) this.built = this.tree.buildNodes(this);
    return this.built;
  }
  get childrenReady() {
    return this.built !== undefined;
  }

  get expanded() {
    return this.tree.isNodeExpanded(this);
  }
  get selected() {
    return this.tree.isNodeSelected(this);
  }
  get checked() {
    return this.tree.isNodeChecked(this);
  }
  get halfChecked() {
    return this.tree.isNodeHalfChecked(this);
  }
  get loading() {
    return this.tree.isNodeLoading(this);
  }

  get disabled() {
    return this.descriptor.disabled ?? this.tree.isNodeDisabled();
  }
  get selectable() {
    return this.descriptor.selectable ?? this.tree.isNodeSelectable();
  }
  get checkable() {
    return this.descriptor.checkable ?? this.tree.isNodeCheckable();
  }
  get checkDisabled() {
    return !!this.descriptor.checkDisabled;
  }
}
