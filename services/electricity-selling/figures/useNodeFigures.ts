import { skipToken } from '@tanstack/react-query';

import type { Analysis } from '~/core/analysis/useAnalysis';
import { useRefreshedRequest } from '~/core/query/useRefreshedRequest';
import type { Source } from '~/core/query/useRequest';
import type { Prerequisite } from '~/core/state/Prerequisite';

import type { SellingNode } from '../state/orgTree';

export interface NodeProps {
  node?: SellingNode;
  /** While there is no node, the wait or failure of the tree stands for that of the figures. */
  treeLoad: Required<Prerequisite>;
}

/** Figures of a node, read through the cache. */
export function useNodeFigures<Args, Figures>(
  source: Source<Args, Figures>,
  { node, treeLoad }: NodeProps,
  argsOf: (node: SellingNode) => NoInfer<Args>,
): Analysis<Figures> & { error?: unknown } {
  const { data, error, isValidating, mutate } = useRefreshedRequest(source, node ? argsOf(node) : skipToken);
  if (!node) return treeLoad;
  return { data, error, loading: isValidating, failed: !!error && data === undefined && !isValidating, retry: () => void mutate() };
}
