import { getOrganizationKey, isOrg } from '~/core/people/organizationKey';
import { usePickOrg } from '~/core/people/usePickOrganization';
import { useAppStore } from '~/core/store/hooks';

import { FireAssetManageSelector } from './slice';

export interface FireOrg {
  orgNo: string;
  orgName: string;
}

/** Opens the organisation picker, in which only those with fire assets can be picked. */
export function usePickFireOrg() {
  const store = useAppStore();
  const pickOrg = usePickOrg();
  return (current: FireOrg | undefined, onPicked: (org: FireOrg) => void) =>
    void pickOrg({
      defaultPickedKeys: current && [getOrganizationKey(current.orgNo, 'O')],
      pickable: ({ data }) => !!data && isOrg(data) && !!FireAssetManageSelector.condition(store.getState())[data.orgNo],
      onPicked: ([org]) => org && onPicked(org),
    });
}
