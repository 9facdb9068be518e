/*
 * Turns the open part of the surrounding provider's key tree into a flat list of rows and draws
 * them with `TreeRows`. Selection travels apart from the rows, as `picked`, so a select does not
 * flatten the tree again. A scroll by key needs a finished layout and a row with that key; a
 * patient request that comes too early is kept and tried again after a layout or a change of rows.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useImperativeHandle, useMemo, useRef, type Ref } from 'react';

import { logPromise } from '~/core/tools/basics';
import { useFunc } from '~/core/tools/reactHooks';
import { flattenTree } from '~/core/tree/flattenTree';
import { keySet } from '~/core/tree/keyList';
import { TreeRows, type TreeRowsProps } from '~/core/tree/TreeRows';

import { useTreeProvider } from './TreeProvider';

export interface TreeProviderRow<Key = string> {
  identifier: Key;
  level: number;
}

export interface TreeScrollRequest<Key = string> {
  identifier: Key;
  animated?: boolean;
  viewOffset?: number;
  /** Where the row ends up: 0 top, 0.5 middle, 1 bottom. */
  viewPosition?: number;
  /** Waits until the row is there. */
  patient?: boolean;
}

export interface TreeProviderListHandle<Key = string> {
  scrollTo: (request: TreeScrollRequest<Key>) => void;
}

export interface TreeProviderListProps<Key = string> extends Omit<TreeRowsProps<TreeProviderRow<Key>>, 'data' | 'picked' | 'ref'> {
  ref?: Ref<TreeProviderListHandle<Key>>;
}

/** The rows of a `TreeProvider` that show. */
export function TreeProviderList<Key = string>({ onLayout, ref, ...props }: TreeProviderListProps<Key>) {
  const { dataSource, expanded, selected } = useTreeProvider<Key>().treeState;
  const rows = useMemo(() => {
    const open = keySet(expanded);
    // A closed key answers undefined, so nothing below it is listed, even if a deeper key is
    // expanded.
    const childrenOf = (key: Key) => (open.has(key) ? dataSource.nextIdentifies(key) : undefined);
    return flattenTree(dataSource.nextIdentifies(), childrenOf, (identifier, level): TreeProviderRow<Key> => ({ identifier, level }));
  }, [dataSource, expanded]);

  const list = useRef<FlashListRef<TreeProviderRow<Key>>>(null);
  const isLaidOut = useRef(false);
  // One slot: a later patient request that cannot be served yet replaces the one waiting.
  const waiting = useRef<TreeScrollRequest<Key>>(undefined);

  // Answers whether a scroll was started, so that the caller knows if the request still has to
  // wait.
  const serve = useFunc(({ identifier, patient: _, ...place }: TreeScrollRequest<Key>) => {
    const index = isLaidOut.current ? rows.findIndex(row => row.identifier === identifier) : -1;
    if (index < 0 || !list.current) return false;
    logPromise(list.current.scrollToIndex({ ...place, index }));
    return true;
  });
  const serveWaiting = useFunc(() => {
    if (waiting.current && serve(waiting.current)) waiting.current = undefined;
  });
  useEffect(serveWaiting, [serveWaiting, rows]);
  useImperativeHandle(
    ref,
    () => ({
      scrollTo: request => {
        if (!serve(request) && request.patient) waiting.current = request;
      },
    }),
    [serve],
  );

  return (
    <TreeRows
      style={{ backgroundColor: 'white' }}
      keyExtractor={row => String(row.identifier)}
      {...props}
      ref={list}
      data={rows}
      picked={selected}
      onLayout={event => {
        // Must be set before `serveWaiting`, as `serve` refuses everything until then.
        isLaidOut.current = true;
        serveWaiting();
        onLayout?.(event);
      }}
    />
  );
}
