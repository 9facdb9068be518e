import { useQuery, useQueryClient, type UseQueryOptions } from '@tanstack/react-query';
import { useMemo, useState } from 'react';

import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { Tree, type TreeProps } from '~/core/ui/tree/Tree';

import { getNodeKey } from './nodeKey';
import {
  buildTreeNode,
  fetchChildren,
  getAncestors,
  initializeFlatTableFromCache,
  withChildren,
  type OrgTreeFilter,
  type OrgTreeMode,
} from './orgTable';
import { queryDept, queryOrg } from './queries';
import type { SecurityRecord } from './records';

interface ContentProps extends Omit<TreeProps<SecurityRecord>, 'data' | 'onLoadChildren'> {
  /** Shows organisations alone, departments too, or people as well. */
  mode?: OrgTreeMode;
  /** Hides what it rejects, with all below. */
  filter?: OrgTreeFilter;
  onNodeSelect?: (record: SecurityRecord, ancestors: readonly SecurityRecord[]) => void;
}

export interface OrgTreeProps extends ContentProps {
  /** An organisation unless given. */
  rootType?: 'org' | 'dept' | (string & {});
  rootNo: string;
}

/** The organisations, departments and people below one of them, for the new screens. */
export function OrgTree({ rootType, rootNo, ...props }: OrgTreeProps) {
  const query = rootType === 'dept' ? queryDept(rootNo) : queryOrg(rootNo);
  const { data: root, isPending, error } = useQuery(query as UseQueryOptions<SecurityRecord>);
  if (root) return <OrgTreeContent key={getNodeKey(root)} {...props} root={root} />;
  return (
    <Fallback>
      <FallbackResponse isPending={isPending} error={error} />
    </Fallback>
  );
}

function OrgTreeContent({
  root,
  mode,
  filter,
  selectionMode = 'single',
  onSelectionChange,
  onNodeSelect,
  ...props
}: ContentProps & { root: SecurityRecord }) {
  const client = useQueryClient();
  const [table, setTable] = useState(() => initializeFlatTableFromCache(client, root));
  const data = useMemo(() => {
    const node = buildTreeNode(table, getNodeKey(root), { mode, filter });
    return node ? [node] : [];
  }, [table, root, mode, filter]);
  return (
    <Tree
      {...props}
      data={data}
      selectionMode={selectionMode}
      onLoadChildren={async key => {
        const parent = table.get(key);
        if (!parent) return;
        const children = await fetchChildren(client, parent.data);
        setTable(known => withChildren(known, key, children));
      }}
      onSelectionChange={keys => {
        onSelectionChange?.(keys);
        const entry = keys[0] === undefined ? undefined : table.get(keys[0]);
        if (entry) onNodeSelect?.(entry.data, getAncestors(table, entry));
      }}
    />
  );
}
