import { useAppSelector } from '~/core/store/hooks';
import { moreTile } from '~/services/registry/moreTile';
import { getGroupModuleOfServiceKey } from '~/services/registry/registry';
import { ServiceBar } from '~/services/registry/ServiceBar';
import { ServicesSelector } from '~/services/registry/ServicesSelector';

const GROUP = 'DistributionOps';

const more = moreTile({ pathname: 'GroupService', params: { groupKey: GROUP } });

/** Those of the user's own services that belong to the group, and the way to the others. */
export function OwnServices() {
  const own = useAppSelector(ServicesSelector.mineServices);
  return <ServiceBar services={[...own.filter(key => getGroupModuleOfServiceKey(key).key === GROUP), more]} />;
}
