import { skipToken, useQuery, useQueryClient, type QueryClient } from '@tanstack/react-query';
import { router } from 'expo-router';

import { getNodeKey, parseNodeKey } from '~/core/people/nodeKey';
import { queryOrg, queryOrgsOfOrg } from '~/core/people/queries';
import type { SecurityOrg } from '~/core/people/records';
import { withSkip } from '~/core/query/queryClient';
import { useSession } from '~/core/session/Session';
import { useConstant } from '~/core/tools/reactHooks';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { BuildingIcon, ImageIcon } from '~/core/ui/icons';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Tree } from '~/core/ui/tree/Tree';
import { TreeNodeDefault, type TreeItemProps } from '~/core/ui/tree/TreeNodeDefault';
import type { TreeNodeData } from '~/core/ui/tree/useTreeState';

import type { WiringItem } from './endpoints';
import { queryWiringList } from './queries';

/** Only a diagram carries its record. */
type Node = TreeNodeData<WiringItem>;

/** Nothing unless both of the organisation's lists are in the cache. */
function cachedChildren(client: QueryClient, orgNo: string): Node[] | undefined {
  const orgs = client.getQueryData(queryOrgsOfOrg(orgNo).queryKey);
  const diagrams = client.getQueryData(queryWiringList(orgNo).queryKey);
  if (!orgs || !diagrams) return undefined;
  return [
    ...orgs.map(org => orgNode(client, org)),
    // A diagram may be listed under several organisations.
    ...diagrams.map(diagram => ({ id: `wiring_${orgNo}_${diagram.id}`, label: diagram.name, data: diagram })),
  ];
}

const orgNode = (client: QueryClient, org: SecurityOrg): Node => ({
  id: getNodeKey(org),
  label: org.orgName,
  hasChildren: true,
  disabled: true,
  children: cachedChildren(client, org.orgNo),
});

async function loadChildren(client: QueryClient, key: string) {
  const [, orgNo] = parseNodeKey(key) ?? [];
  if (!orgNo) return undefined;
  await Promise.all([client.fetchQuery(queryOrgsOfOrg(orgNo)), client.fetchQuery(queryWiringList(orgNo))]);
  return cachedChildren(client, orgNo);
}

function renderNode(item: TreeItemProps<WiringItem>) {
  const diagram = item.node.data;
  return (
    <TreeNodeDefault
      {...item}
      icon={<SvgIcon as={diagram ? ImageIcon : BuildingIcon} className="size-4 text-primary" />}
      onSelect={diagram && (() => router.navigate({ pathname: '/pdom/wiring/[id]', params: { id: diagram.id, title: '一次图' } }))}
    />
  );
}

function WiringPageContent({ org }: { org: SecurityOrg }) {
  const client = useQueryClient();
  const roots = useConstant(() => [orgNode(client, org)]);
  return <Tree className="bg-background" data={roots} renderItem={renderNode} onLoadChildren={key => loadChildren(client, key)} />;
}

/** The wiring diagrams of the user's organisation and of those under it. */
export function WiringPage() {
  const { data: org, isLoading, error } = useQuery(withSkip(queryOrg)(useSession()?.orgNo ?? skipToken));
  if (org) return <WiringPageContent key={org.orgNo} org={org} />;
  return (
    <Fallback>
      <FallbackResponse isPending={isLoading} error={error} />
    </Fallback>
  );
}
