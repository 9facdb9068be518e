import type { AppDispatch, RootState } from '~/core/store/AppStore';

import { DeviceSelector, loadDeviceHierarchy } from './deviceHierarchy';
import { DefaultTreeviewName, type DeviceNode } from './deviceNode';

type GetState = () => RootState;
type Step = IteratorResult<DeviceNode, null>;

/** Walks one device tree, and loads of it what the walk comes to. It serves one caller at a time. */
export abstract class BaseDeviceNodeIterator implements AsyncIterableIterator<DeviceNode, null, undefined> {
  status: 'wait' | 'pending' | 'idle' = 'wait';
  /** A node that the service puts below itself would lead round in a circle. */
  private readonly met = new Set<string>();

  constructor(
    protected readonly dispatch: AppDispatch,
    protected readonly getState: GetState,
    protected readonly treeviewName = DefaultTreeviewName,
  ) {}

  getTreeviewState() {
    return DeviceSelector.treeview(this.getState(), this.treeviewName);
  }
  getNode(key: string) {
    return this.getTreeviewState()?.nodes[key];
  }
  /** The keys of the top level. */
  async getIndexes() {
    const loaded = this.getTreeviewState()?.nodeIndexs ?? (await this.load()).indexes;
    return this.unmet(loaded);
  }
  protected async getChildren(key: string) {
    const { leaf, children } = this.getNode(key) ?? {};
    if (!children && !leaf) await this.load(key);
    return this.unmet(this.getNode(key)?.children);
  }

  private load(key?: string) {
    return this.dispatch(loadDeviceHierarchy({ treeviewName: this.treeviewName, key })).unwrap();
  }
  private unmet(keys: readonly string[] = []) {
    const fresh = keys.filter(key => !this.met.has(key));
    for (const key of fresh) this.met.add(key);
    return fresh;
  }

  async next(): Promise<Step> {
    if (this.status === 'pending') throw new TypeError("DeviceNodeIterator is async iterator and should't call next sync");
    const isFirst = this.status === 'wait';
    this.status = 'pending';
    try {
      if (isFirst) await this.prepare();
      const value = await this.getNext();
      return value ? { done: false, value } : { done: true, value: null };
    } finally {
      this.status = 'idle';
    }
  }

  protected abstract prepare(): Promise<void>;
  protected abstract getNext(): Promise<DeviceNode | undefined>;
  /** Starts again at the top. */
  abstract [Symbol.asyncIterator](): BaseDeviceNodeIterator;
}

/** A node before its children, and these before its siblings. */
export class DFSDevcieNodeIterator extends BaseDeviceNodeIterator {
  private stack: string[] = [];
  /** Its children are loaded only when the walk goes on. */
  private last?: string;

  protected async prepare() {
    this.stack = (await this.getIndexes()).reverse();
  }
  protected async getNext() {
    if (this.last !== undefined) this.stack.push(...(await this.getChildren(this.last)).reverse());
    this.last = this.stack.pop();
    return this.last === undefined ? undefined : this.getNode(this.last);
  }
  [Symbol.asyncIterator]() {
    return new DFSDevcieNodeIterator(this.dispatch, this.getState, this.treeviewName);
  }
}

/** Level by level. */
export class BFSDevcieNodeIterator extends BaseDeviceNodeIterator {
  private queue: string[] = [];
  private returned = 0;
  private expanded = 0;

  protected async prepare() {
    this.queue = await this.getIndexes();
  }
  protected async getNext() {
    // A node whose children can't be loaded is passed over by the next call.
    while (this.returned === this.queue.length && this.expanded < this.queue.length) {
      this.queue.push(...(await this.getChildren(this.queue[this.expanded++]!)));
    }
    const key = this.queue[this.returned];
    if (key === undefined) return undefined;
    this.returned += 1;
    return this.getNode(key);
  }
  [Symbol.asyncIterator]() {
    return new BFSDevcieNodeIterator(this.dispatch, this.getState, this.treeviewName);
  }
}

interface WalkOptions {
  treeviewName?: string;
  mode?: 'dfs' | 'bfs';
}

export function deviceNodeIter(dispatch: AppDispatch, getState: GetState, options: string | WalkOptions = {}): BaseDeviceNodeIterator {
  const { treeviewName, mode } = typeof options === 'string' ? { treeviewName: options } : options;
  const Iterator = mode === 'bfs' ? BFSDevcieNodeIterator : DFSDevcieNodeIterator;
  return new Iterator(dispatch, getState, treeviewName);
}

/** Gives the first node that passes, and loads nothing beyond it. */
export const findDeviceNode =
  (predicate: (node: DeviceNode) => unknown, options?: string | WalkOptions) =>
  async (dispatch: AppDispatch, getState: GetState): Promise<DeviceNode | undefined> => {
    const nodes = deviceNodeIter(dispatch, getState, options);
    for (let step = await nodes.next(); !step.done; step = await nodes.next()) {
      if (await predicate(step.value)) return step.value;
    }
    return undefined;
  };
