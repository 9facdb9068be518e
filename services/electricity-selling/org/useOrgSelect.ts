import { useNavigation } from '~/core/navigation/navigation';

import type { SellingNode } from '../state/orgTree';

export interface OrgSelectParams {
  multiple?: boolean;
  /** Any node unless given. */
  selectableType?: string;
  /** Its children are shown in place of the whole tree. */
  node?: SellingNode;
  defaultSelectedNode?: SellingNode | readonly SellingNode[];
  /** Leaving the picker calls nothing. */
  onSelected?: (nodes: SellingNode[]) => void;
}

export function useOrgSelect() {
  const { navigate } = useNavigation();
  return (params: OrgSelectParams) => navigate('SDOrgSelect', params);
}
