import { useCallback, useEffect, useRef, useState } from 'react';

import { notifyError } from '~/core/kit/errorNotice';
import type { TreeListHandle } from '~/core/kit/tree/TreeList';
import { useHandedParam } from '~/core/navigation/navigation';
import { PreparedPicker } from '~/core/pick/PreparedPicker';
import { isPickable, PendingHit, TreePicker, usePickerTreeInset } from '~/core/pick/TreePicker';
import { useAppSelector, useAppShallowEqualSelector, useAppStore } from '~/core/store/hooks';

import { getOrganizationTypeIndex, kindOf, type OrganizationLetter } from './kinds';
import type { OrganizationSearchResult } from './legacyEndpoints';
import { loadOrganizationSeniors, recordLoads } from './loadOrganizations';
import {
  getOrganizationKey,
  getOrganizationName,
  getOrganizationType,
  parseOrganizationKey,
  type OrganizationNode,
} from './organizationKey';
import { OrganizationSelector } from './organizationSlice';
import { OrganizationTree, OrganizationTreeNode } from './OrganizationTree';
import { useOrganizationRemoteSearch } from './useOrganizationRemoteSearch';
import { PickOrganizationPickedResult, type PickOrganizationOptions, type TransformRow } from './usePickOrganization';

type Picks = NonNullable<PickOrganizationOptions['defaultPickedKeys']>;

/** The picks by key, with the records that were given for them. What names nobody is no pick. */
function identify(picks: Picks) {
  const found = new Map<string, OrganizationNode | undefined>();
  for (const pick of picks) {
    if (typeof pick === 'string') {
      found.set(pick, undefined);
      continue;
    }
    const type = getOrganizationType(pick);
    const kind = kindOf(type);
    if (!kind || !pick[kind.no]) continue;
    const key = getOrganizationKey(pick, type);
    found.set(key, pick[kind.name] ? ({ ...pick, type, key } as OrganizationNode) : undefined);
  }
  return found;
}

/**
 * Loads the records of earlier picks, which the tree may not have reached yet, so that all can be handed over
 * again; for one that can't be loaded stands what was given.
 */
function useEarlierPicks(picks: Picks) {
  const { dispatch, getState } = useAppStore();
  const [earlier] = useState(() => identify(picks));
  const loads = [...earlier.keys()].map(key => {
    const [letter, no] = parseOrganizationKey(key);
    return { key, no, load: recordLoads[letter as OrganizationLetter] };
  });
  useEffect(() => {
    for (const { key, no, load } of loads) {
      if (no && load && !OrganizationSelector.node(getState(), key)) void dispatch(load(no));
    }
  }, []); // oxlint-disable-line react/exhaustive-deps
  const isLoading = useAppSelector(state => loads.some(({ no, load }) => load?.isPending(state, no)));
  return { earlier, isLoading };
}

/** Loads the way to something found; a tap does so at once. */
function PendingNode({ hit }: { hit: OrganizationSearchResult }) {
  const { dispatch, getState } = useAppStore();
  const load = loadOrganizationSeniors(hit.seniorKeys);
  const show = async () => {
    await dispatch(load);
    if (load.error(getState())) notifyError(load.error(getState()));
  };
  return <PendingHit name={getOrganizationName(hit)} loading={useAppSelector(load.isPending)} onPress={() => void show()} />;
}

function Picker({
  root,
  availableType = 'U',
  pickable,
  multiple = false,
  leafIfNoChildren,
  transform,
  sort,
  defaultFilterSearchResult,
  complete,
}: PickOrganizationOptions & { complete: (result: PickOrganizationPickedResult) => void }) {
  const { getState } = useAppStore();
  const defaultPickedKeys = useHandedParam<Picks>('defaultPickedKeys') ?? [];
  const tree = useRef<TreeListHandle<OrganizationNode>>(null);
  const answer = (nodes: readonly OrganizationNode[]) => complete(new PickOrganizationPickedResult(nodes, () => tree.current?.state));

  const [pickedKeys, setPickedKeys] = useState<readonly string[]>(() => [...identify(defaultPickedKeys).keys()]);
  const { earlier, isLoading } = useEarlierPicks(multiple ? defaultPickedKeys : []);
  const picked = useAppShallowEqualSelector(state =>
    pickedKeys.flatMap(key => OrganizationSelector.node(state, key) ?? earlier.get(key) ?? []),
  );
  const [openAtFirst] = useState(() => {
    const parents = pickedKeys.flatMap(key => OrganizationSelector.node(getState(), key)?.parent ?? []);
    return [...new Set(parents)];
  });

  const [search, hits, isSearching, failed] = useOrganizationRemoteSearch(availableType);
  const keepRow = useCallback<TransformRow>(
    (row, parent) => {
      const isTooDeep = getOrganizationTypeIndex(row.data!.type)! > getOrganizationTypeIndex(availableType)!;
      return !isTooDeep && (transform ? transform(row, parent) : true);
    },
    [availableType, transform],
  );
  const inset = usePickerTreeInset();
  return (
    <TreePicker<OrganizationNode, OrganizationSearchResult>
      onSearch={search}
      filterSearchResult={defaultFilterSearchResult}
      hits={hits}
      renderHit={hit => <PendingNode key={getOrganizationKey(hit)} hit={hit} />}
      isSearching={isSearching}
      failed={failed}
      onComplete={picked.length ? () => answer(picked) : undefined}
      isWaiting={isLoading}
    >
      {({ searchText, expandedKeys, filter, onTreeStateChange, onNodeExpand, outcome }) => (
        <OrganizationTree
          ref={tree}
          root={root}
          transform={keepRow}
          sort={sort}
          leafIfNoChildren={leafIfNoChildren}
          defaultExpandedKeys={openAtFirst}
          initialScrollKey={pickedKeys[0]}
          expandedKeys={expandedKeys}
          filter={filter}
          onTreeStateChange={onTreeStateChange}
          onNodeExpand={onNodeExpand}
          multipleSelect={multiple}
          selectedKeys={pickedKeys}
          onNodeSelect={({ node, selected, nextSelectedKeys }) => {
            if (selected && !multiple) answer([node.data!]);
            setPickedKeys(nextSelectedKeys);
          }}
          renderNode={row => (
            <OrganizationTreeNode
              {...row}
              match={searchText}
              disabled={row.node.disabled || !isPickable(row.node, row.node.data!.type, pickable)}
            />
          )}
          contentContainerStyle={{ paddingBottom: inset }}
          {...outcome}
        />
      )}
    </TreePicker>
  );
}

/** Lets the user pick organisations, departments or people. Opened with `usePickOrganization` or `usePickOrg`. */
export const PickOrganization = () => (
  <PreparedPicker<PickOrganizationOptions, PickOrganizationPickedResult> title="组织选择">
    {(options, complete) => <Picker {...options} complete={complete} />}
  </PreparedPicker>
);
