import type { ListedNode } from './endpoints';

/** A sales team ("org"), a salesman ("user") or a customer ("company"). */
export interface SellingNode {
  key: string;
  id: string | number;
  type: string;
  name?: string;
  children: string[];
  /** The companies of a team. A signed one is also a real child of its salesman. */
  vChildren: string[];
  parent?: string;
  vParent?: string;
  /** Codes of districts. */
  region?: string[];
}

export interface OrgTree {
  /** The top level. */
  index: string[];
  table: Record<string, SellingNode>;
  loaded?: boolean;
}

type Named = Pick<SellingNode, 'id' | 'type'>;

export const getNodeKey = ({ id, type }: Named) => `${id}_${type}`;

const isVirtual = (parent: Named, child: Named) => parent.type === 'org' && child.type === 'company';

export function buildOrgTree(top: readonly ListedNode[]): OrgTree {
  const table: OrgTree['table'] = {};
  const store = (node: ListedNode, above?: ListedNode) => {
    const key = getNodeKey(node);
    const sub = node.sub ?? [];
    table[key] = {
      ...table[key],
      key,
      id: node.id,
      type: node.type,
      name: node.name ?? undefined,
      children: sub.filter(child => !isVirtual(node, child)).map(getNodeKey),
      vChildren: sub.filter(child => isVirtual(node, child)).map(getNodeKey),
      region: node.areaList?.filter(Boolean).map(String),
      ...(above && { [isVirtual(above, node) ? 'vParent' : 'parent']: getNodeKey(above) }),
    };
    for (const child of sub) store(child, node);
  };
  for (const node of top) store(node);
  return { index: top.map(getNodeKey), table, loaded: true };
}

type Keys = readonly (string | undefined)[];

export const nodesOf = ({ table }: OrgTree, keys: Keys) => keys.flatMap(key => (key === undefined ? [] : (table[key] ?? [])));

/** The wanted nodes that a walk meets, depth first and without going beyond them. Each node is met once, so a ring ends the walk. */
export function collect(tree: OrgTree, from: Keys, onward: (node: SellingNode) => Keys, isWanted: (node: SellingNode) => boolean) {
  const met = new Set<SellingNode>();
  const found: SellingNode[] = [];
  const visit = (keys: Keys) => {
    for (const node of nodesOf(tree, keys)) {
      if (met.has(node)) continue;
      met.add(node);
      if (isWanted(node)) found.push(node);
      else visit(onward(node));
    }
  };
  visit(from);
  return found;
}

const realChildren = (node: SellingNode) => node.children;
export const allChildren = (node: SellingNode) => [...node.children, ...node.vChildren];
const parents = (node: SellingNode) => [node.parent, node.vParent];

/** The first node of a type, or of any. A company that no salesman serves is never the default. */
export const defaultNode = (tree: OrgTree, type?: string): SellingNode | undefined =>
  collect(tree, tree.index, realChildren, node => !type || node.type === type)[0];

export const countSigned = (tree: OrgTree) =>
  collect(tree, tree.index, realChildren, node => node.type === 'company' && node.parent !== undefined).length;

export const getOrgSub = (tree: OrgTree, above: SellingNode, type: string) =>
  collect(tree, allChildren(above), allChildren, node => node.type === type);

/** The nearest ancestors of a type, of all these nodes together. */
export const getOrgAncestor = (tree: OrgTree, nodes: readonly SellingNode[], type: string, { onlyParents = false } = {}) =>
  collect(tree, nodes.flatMap(parents), onlyParents ? () => [] : parents, node => node.type === type);
