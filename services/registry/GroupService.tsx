import { ScrollView } from 'react-native';

import { useNavigationParam } from '~/core/navigation/navigation';
import { useAppSelector } from '~/core/store/hooks';

import { barSections, ServiceBar } from './ServiceBar';
import { ServicesSelector } from './ServicesSelector';

/** The services of one group. */
export function GroupService() {
  const groupKey = useNavigationParam('groupKey');
  const group = useAppSelector(ServicesSelector.availableModuleTree).find(({ key }) => key === groupKey);
  return (
    <ScrollView style={{ backgroundColor: 'white' }} contentContainerStyle={{ minHeight: '100%' }}>
      <ServiceBar sections={barSections(group)} />
    </ScrollView>
  );
}
