import { useAppSelector } from '~/core/store/hooks';
import { getGroupModuleOfServiceKey } from '~/services/registry/registry';
import { ServiceBar } from '~/services/registry/ServiceBar';
import type { AnyModule } from '~/services/registry/serviceModule';
import { ServicesSelector } from '~/services/registry/ServicesSelector';

const GROUP = 'DistributionOps';

const more: AnyModule = {
  key: 'more',
  name: '更多',
  href: { pathname: 'GroupService', params: { groupKey: GROUP } },
  displayIconSource: require('~/services/img/ic_more.png'),
};

/** Those of the user's own services that belong to the group, and the way to the others. */
export function OwnServices() {
  const own = useAppSelector(ServicesSelector.mineServices);
  return <ServiceBar services={[...own.filter(key => getGroupModuleOfServiceKey(key).key === GROUP), more]} />;
}
