/*
 * Lets the user pick one or several devices from a tree that is loaded level by level, with a
 * remote search beside it. Earlier picks and taps are merged into one list of keys, which marks
 * rows in the tree and yields the devices to answer with. A tap on a search hit loads the way to
 * the device into the store, from which the tree draws its rows. A single pick is answered by the
 * tap itself, several by the completion button.
 */
import { useMemo, useRef, useState } from 'react';

import { Empty } from '~/core/kit/Empty';
import { CommonTreeNode } from '~/core/kit/tree/CommonTreeNode';
import type { TreeListHandle } from '~/core/kit/tree/TreeList';
import { PreparedPicker } from '~/core/pick/PreparedPicker';
import { isPickable, PendingHit, TreePicker, usePickerTreeInset } from '~/core/pick/TreePicker';
import { useAppSelector, useAppStore } from '~/core/store/hooks';
import { useSagaTask } from '~/core/store/tasks';

import { DeviceSelector, type Treeview } from './deviceHierarchy';
import { DefaultTreeviewName, type DeviceNode } from './deviceNode';
import { DeviceTree } from './DeviceTree';
import type { DeviceSearchResult } from './endpoints';
import { loadDevicePath } from './loadDevicePath';
import { useDeviceRemoteSearch } from './useDeviceRemoteSearch';
import type { EarlierDevice, PickDeviceOptions, PickedDevice, PickedDevices } from './usePickDevice';

/**
 * One shared array, as a new default on each render would make the memoized map of earlier picks
 * anew.
 */
const NO_PICKS: NonNullable<PickDeviceOptions['defaultPickedDeviceIds']> = [];

/** Earlier picks by a key that stands for each until the tree has its node. */
const byStandIn = (picks: typeof NO_PICKS) =>
  new Map<string, EarlierDevice>(
    picks.map(pick => {
      // A bare id becomes a record without a name, which is how the two kinds are told apart
      // later. Both 5 and "5" give the key `earlier_5`, so the later one of such a pair wins.
      const device = typeof pick === 'object' ? pick : { entityId: pick };
      return [`earlier_${device.entityId}`, device];
    }),
  );

/**
 * The keys that show as picked: until the user picks something, and when nothing is left of it, the earlier picks.
 * One whose node is not loaded stays among them if it was given as a record.
 */
function useSelection(treeview: Treeview | undefined, defaults: typeof NO_PICKS) {
  const earlier = useMemo(() => byStandIn(defaults), [defaults]);
  const [picked, setPicked] = useState<readonly string[]>([]);
  const entity2Node = treeview?.entity2Node;
  const selectedKeys = useMemo(() => {
    const keys = (picked.length ? picked : [...earlier.keys()]).flatMap(key => {
      const device = earlier.get(key);
      return (device && entity2Node?.[device.entityId]) ?? (device && !('name' in device) ? [] : key);
    });
    return [...new Set(keys)];
  }, [picked, earlier, entity2Node]);
  // Prefers the loaded node over the earlier record, so an answer can hold both kinds.
  const nodes = selectedKeys.flatMap<PickedDevice>(key => treeview?.nodes[key] ?? earlier.get(key) ?? []);
  return { selectedKeys, setPicked, nodes };
}

/** A device that was found; a tap loads the way to it at once. */
function FoundDevice({ treeviewName, device: { name, pathIds } }: { treeviewName: string; device: DeviceSearchResult }) {
  const task = useSagaTask();
  // True while the children of the next node on this way are being loaded, so it follows the load
  // from level to level.
  const isLoading = useAppSelector(DeviceSelector.isLoadingDevicePath(treeviewName, pathIds));
  // The store shows what a task fails with.
  return <PendingHit name={name} loading={isLoading} onPress={() => task.run(loadDevicePath, treeviewName, pathIds)} />;
}

interface PickerProps extends PickDeviceOptions {
  complete: (result: PickedDevices) => void;
}

function Picker({
  treeviewName = DefaultTreeviewName,
  root,
  multiple = false,
  pickable,
  defaultPickedDeviceIds = NO_PICKS,
  leafIfNoChildren,
  transform,
  renderNode,
  defaultFilterSearchResult,
  complete,
}: PickerProps) {
  const { getState } = useAppStore();
  const treeview = useAppSelector(state => DeviceSelector.treeview(state, treeviewName));
  const tree = useRef<TreeListHandle<DeviceNode>>(null);
  const { selectedKeys, setPicked, nodes } = useSelection(treeview, defaultPickedDeviceIds);
  // Serves the single tap and the completion button; the latter gets a handler only while at least
  // one device is selected.
  const answer = (picked: PickedDevice[]) =>
    complete({
      type: 'Picked',
      nodes: picked,
      // A getter, so the caller sees the tree as it is when looking, and nothing if the tree is no
      // longer there.
      get state() {
        return tree.current?.state;
      },
    });
  // Worked out once, on the first render, so later picks don't open rows by themselves. The last
  // node of each path is cut off: for root, station, room only root and station are opened, not
  // the picked room.
  const [openAtFirst] = useState(() =>
    selectedKeys.flatMap(key => DeviceSelector.nodePath(getState(), treeviewName, key).slice(0, -1)).map(({ key }) => key),
  );

  const [search, hits, isSearching, failed] = useDeviceRemoteSearch(treeviewName);
  const inset = usePickerTreeInset();
  return (
    <TreePicker<DeviceNode, DeviceSearchResult>
      onSearch={search}
      filterSearchResult={defaultFilterSearchResult}
      hits={hits}
      renderHit={device => <FoundDevice key={device.id} treeviewName={treeviewName} device={device} />}
      isSearching={isSearching}
      failed={failed}
      onComplete={nodes.length ? () => answer(nodes) : undefined}
    >
      {({ searchText, expandedKeys, filter, onTreeStateChange, onNodeExpand, outcome }) => (
        <DeviceTree
          ref={tree}
          treeviewName={treeviewName}
          root={root}
          transform={transform}
          leafIfNoChildren={leafIfNoChildren}
          defaultExpandedKeys={openAtFirst}
          initialScrollKey={selectedKeys[0]}
          expandedKeys={expandedKeys}
          filter={filter}
          onTreeStateChange={onTreeStateChange}
          onNodeExpand={onNodeExpand}
          multipleSelect={multiple}
          selectedKeys={selectedKeys}
          onNodeSelect={({ node, selected, nextSelectedKeys }) => {
            // Answers with the tapped node itself, since `nodes` still holds the selection of the
            // last render. A tap that takes the pick away answers nothing.
            if (selected && !multiple) answer([node.data!]);
            setPicked(nextSelectedKeys);
          }}
          renderNode={row => {
            // A renderer of the caller's own is only told whether the row can be picked and has to
            // respect that itself; the standard row is disabled instead.
            const canPick = isPickable(row.node, row.node.data!.className, pickable);
            if (renderNode) return renderNode({ ...row, pickable: canPick, match: searchText });
            return <CommonTreeNode {...row} match={searchText} disabled={row.node.disabled || !canPick} />;
          }}
          contentContainerStyle={{ paddingBottom: inset }}
          {...(treeview && searchText && { ListEmptyComponent: <Empty title="没有数据" /> })}
          {...outcome}
        />
      )}
    </TreePicker>
  );
}

/** Lets the user pick devices of one of the device trees. Opened with `usePickDevice`. */
export const PickDevice = () => (
  <PreparedPicker<PickDeviceOptions, PickedDevices> title="设备选择">
    {(options, complete) => <Picker {...options} complete={complete} />}
  </PreparedPicker>
);
