import { useEffect, useState } from 'react';

import { useReadAnew } from '~/core/state/useReadAnew';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import { useFunc } from '~/core/tools/reactHooks';

import { loadSDOrg, SDOrgSelector } from '../slice';

export interface TreeOptions {
  /** Asks for the tree although it is there already. */
  afresh?: boolean;
}

/** The selling tree, and how its first load stands. */
export function useSellingTree({ afresh }: TreeOptions = {}) {
  const dispatch = useAppDispatch();
  const tree = useAppSelector(SDOrgSelector.sdOrg);
  const isPending = useAppSelector(SDOrgSelector.isLoading);
  const [hasAsked, setHasAsked] = useState(false);

  const reload = useFunc(() => dispatch(loadSDOrg()).then(() => setHasAsked(true)));
  const begin = useFunc(() => (afresh || !tree.loaded ? void reload() : setHasAsked(true)));
  useEffect(begin, [begin]);
  useReadAnew(tree.loaded ? tree : undefined, reload);

  const loading = !tree.loaded && (isPending || !hasAsked);
  return [tree, { loading, failed: !tree.loaded && !loading, retry: reload }] as const;
}
