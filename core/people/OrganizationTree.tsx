import { useCallback, useEffect, useMemo } from 'react';

import { Empty } from '~/core/kit/Empty';
import { notifyError } from '~/core/kit/errorNotice';
import { animateOnTreeNodeChange } from '~/core/kit/tree/animateOnTreeNodeChange';
import { CommonTreeNode, type CommonTreeNodeProps } from '~/core/kit/tree/CommonTreeNode';
import { TreeList, type TreeListProps } from '~/core/kit/tree/TreeList';
import { AuthSelector, type AuthUser } from '~/core/login/auth';
import { useAppDispatch, useAppSelector, useAppStore } from '~/core/store/hooks';
import { useFunc } from '~/core/tools/reactHooks';
import type { TreeNodeSource } from '~/core/tree/descriptor';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';

import { kindList, kindOf, type OrganizationLetter } from './kinds';
import { loadOrganization, recordLoads } from './loadOrganizations';
import { parseOrganizationKey, type OrganizationNode } from './organizationKey';
import { OrganizationSelector } from './organizationSlice';
import { UserState } from './records';
import type { OrganizationDescriptor, PickOrganizationOptions } from './usePickOrganization';

type Table = Record<string, OrganizationNode | undefined>;
type UserStateFilter = string | readonly string[] | ((userState: unknown) => boolean);

export const defaultUserStateFilter = (userState: unknown) => userState !== UserState.deleted;

export interface OrganizationTreeProps
  extends
    Omit<TreeListProps<OrganizationNode, Table>, 'data' | 'getNodes' | 'getHeld' | 'children'>,
    Pick<PickOrganizationOptions, 'transform' | 'sort' | 'leafIfNoChildren'> {
  /** The signed-in user's organisation unless given. */
  root?: OrganizationDescriptor;
  /** The users to show: by default all but deleted ones. */
  userStateFilter?: UserStateFilter;
}

const ownOrg: OrganizationDescriptor = { type: 'O' };

/** The numbers that a descriptor stands for; one that it lacks is the signed-in user's own. */
export function analizeOrganizationDescriptor(descriptor: OrganizationDescriptor, user?: AuthUser) {
  const { type, orgNo, deptNo, userNo } = descriptor;
  if (!type) return { orgNo, deptNo, userNo };
  return {
    orgNo: type === 'O' ? (orgNo ?? user?.subBuroNo) : undefined,
    deptNo: type === 'D' ? (deptNo ?? user?.deptNo) : undefined,
    userNo: type === 'U' ? (userNo ?? user?.userNo) : undefined,
  };
}

function useRootKey(root: OrganizationDescriptor) {
  const user = useAppSelector(state => (AuthSelector.isLogged(state) ? AuthSelector.user(state) : undefined));
  const numbers: Record<string, string | undefined> = analizeOrganizationDescriptor(root, user);
  const kind = kindList.find(({ no }) => numbers[no]);
  return kind && `${kind.letter}_${numbers[kind.no]}`;
}

const passes = (filter: UserStateFilter, userState: unknown) =>
  typeof filter === 'function' ? filter(userState) : [filter].flat().includes(userState as string);

function isBelow(node: TreeNodeState<OrganizationNode> | undefined, key: string) {
  for (let above = node; above; above = above.parent) if (above.key === key) return true;
  return false;
}

/** The row of an organisation, a department or a user; it turns while what is below it loads. */
export function OrganizationTreeNode(props: CommonTreeNodeProps<OrganizationNode>) {
  const key = props.node?.key;
  const isLoading = useAppSelector(state => !!key && loadOrganization.isPending(state, key));
  return <CommonTreeNode loading={isLoading} {...props} />;
}

/** The organisations, departments and people of the store, loaded as the user opens them. */
export function OrganizationTree({
  root = ownOrg,
  transform,
  sort,
  leafIfNoChildren = false,
  userStateFilter = defaultUserStateFilter,
  defaultExpandedKeys,
  onNodeExpand,
  onTreeStateChange,
  ...props
}: OrganizationTreeProps) {
  const store = useAppStore();
  const dispatch = useAppDispatch();
  const table = useAppSelector(OrganizationSelector.table);
  const rootKey = useRootKey(root);
  const [letter, no] = rootKey ? parseOrganizationKey(rootKey) : [];
  const loadRecord = recordLoads[letter as OrganizationLetter];

  const getNodes = useCallback<TreeNodeSource<OrganizationNode, Table>>(
    (parent, nodes) => {
      const keys = parent ? nodes[parent.key]?.children : rootKey && nodes[rootKey] && [rootKey];
      if (!keys) return undefined;
      const rows = keys.flatMap(key => {
        const node = nodes[key];
        // Wrong parents in the records could lead round in a circle.
        if (!node || isBelow(parent, key) || (node.type === 'U' && !passes(userStateFilter, node.userState))) return [];
        const row = {
          key,
          data: node,
          name: (node as Record<string, unknown>)[kindOf(node.type)?.name ?? ''] as string,
          isLeaf: node.type === 'U' || (leafIfNoChildren && node.children?.length === 0),
        };
        const kept = transform ? transform(row, parent) : true;
        return kept === true ? row : kept || [];
      });
      return sort ? rows.sort(sort) : rows;
    },
    [rootKey, leafIfNoChildren, userStateFilter, transform, sort],
  );

  /** What is below a node; without one, the root and what is below it. */
  const load = useFunc(async (nodeKey?: string, { quiet } = { quiet: false }) => {
    const key = nodeKey ?? rootKey;
    if (!key || !no) return;
    const below = loadOrganization(key);
    await Promise.all([dispatch(below), nodeKey === undefined && dispatch(loadRecord(no))]);
    const state = store.getState();
    // Without the root the tree is empty, and says why.
    if (!quiet && below.error(state) && OrganizationSelector.node(state, key)) notifyError(below.error(state));
  });
  useEffect(() => {
    // An unknown root is asked for by the tree.
    if (rootKey && OrganizationSelector.node(store.getState(), rootKey)) void load(rootKey);
  }, [store, load, rootKey]);

  const isLoading = useAppSelector(state => !!no && loadRecord.isPending(state, no));
  const error = useAppSelector(state => (no ? loadRecord.error(state, no) : undefined));
  return (
    <TreeList<OrganizationNode, Table>
      directory
      renderNode={row => <OrganizationTreeNode {...row} />}
      ListEmptyComponent={
        <Empty
          title={isLoading || error ? undefined : '没有数据'}
          loading={isLoading}
          error={error}
          onRetry={error ? () => void load() : undefined}
        />
      }
      {...props}
      data={table}
      getNodes={getNodes}
      getHeld={(node, nodes) => (node ? nodes[node.key]?.children : nodes[rootKey ?? ''])}
      onLoadNodes={(node, how) => load(node?.key, how)}
      defaultExpandParent
      defaultExpandedKeys={useMemo(() => [...(defaultExpandedKeys ?? []), ...(rootKey ? [rootKey] : [])], [defaultExpandedKeys, rootKey])}
      onTreeStateChange={tree => {
        animateOnTreeNodeChange();
        onTreeStateChange?.(tree);
      }}
      onNodeExpand={event => {
        onNodeExpand?.(event);
        animateOnTreeNodeChange();
      }}
    />
  );
}
