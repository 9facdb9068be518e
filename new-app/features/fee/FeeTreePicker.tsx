import { useQueries } from '@tanstack/react-query';

import { queryOf } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';
import { BottomSheetHeader, BottomSheetTitle, SheetScrollElement } from '~/core/ui/BottomSheet';
import { BuildingIcon, GaugeIcon, LayersIcon, PersonIcon } from '~/core/ui/icons';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Tree } from '~/core/ui/tree/Tree';
import { TreeNodeDefault, type TreeItemProps } from '~/core/ui/tree/TreeNodeDefault';

import type { FeeAnalysis, FeeOrg, FeeSelection } from './FeeAnalysis';
import { buildOrgNode, keysAround, orgKey, selectionKey, type FeeTreeNodeData } from './feeTree';

const icons = { org: BuildingIcon, customer: PersonIcon, point: GaugeIcon, bay: LayersIcon };

const header = (
  <BottomSheetHeader>
    <BottomSheetTitle>选择企业/户号/计量点</BottomSheetTitle>
  </BottomSheetHeader>
);

interface FeeTreePickerProps {
  analysis: FeeAnalysis;
  orgs: readonly FeeOrg[];
  selection?: FeeSelection;
  onSelect: (selection: FeeSelection) => void;
}

/** The content of the sheet: organisations, their accounts, metering points and bays. */
export function FeeTreePicker({ analysis, orgs, selection, onSelect }: FeeTreePickerProps) {
  const queryAccounts = ({ orgNo }: FeeOrg) => queryOf(analysis.customerList, orgNo);
  // The tree shows what the cache holds, and asks for the rest.
  const lists = useQueries({ queries: orgs.map(org => ({ ...queryAccounts(org), enabled: false })) });
  const nodes = orgs.map((org, at) => buildOrgNode(analysis, org, lists[at]?.data));

  const load = async (key: string) => {
    const org = orgs.find(one => orgKey(one) === key);
    if (org) await queryClient.fetchQuery(queryAccounts(org));
  };

  const drawRow = (row: TreeItemProps<FeeTreeNodeData>) => {
    const { level = 'org', selection: own } = row.node.data ?? {};
    return (
      <TreeNodeDefault
        {...row}
        icon={<SvgIcon as={icons[level]} className="size-4 text-muted-foreground" />}
        onSelect={() => own && !row.selected && onSelect(own)}
      />
    );
  };

  return (
    <Tree
      data={nodes}
      selectionMode="single"
      selectedIds={selection ? [selectionKey(selection)] : []}
      defaultExpandedIds={selection && keysAround(selection)}
      onLoadChildren={load}
      renderItem={drawRow}
      renderScrollComponent={SheetScrollElement}
      ListHeaderComponent={header}
    />
  );
}
