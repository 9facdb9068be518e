import { useState, type ComponentProps } from 'react';
import { ScrollView } from 'react-native';
import { Provider } from 'react-redux';
import { authReducer } from '~/core/session/auth';
import { configStore } from '~/core/store/configStore';
import { patrolModule } from '~/services/patrol/slice';
import { ServiceModuleList } from '~/services/registry/registry';
import { ServiceBar } from '~/services/registry/ServiceBar';
import { servicesModule } from '~/services/registry/slice';
import { repairModule } from '~/services/repair/slice';
import { type Stat, StatContext } from '~/services/usage/useStat';
import { GroupPanel } from '~/tabs/preview/GroupPanel';

const createStore = () =>
  configStore([{ namespace: 'auth', reducer: authReducer }, servicesModule, patrolModule, repairModule]) as ComponentProps<typeof Provider>['store'];

const stat = { hintTargetModule() {} } as unknown as Stat;

export default function BenchHome() {
  const [store] = useState(createStore);
  return (
    <Provider store={store}>
      <StatContext value={stat}>
        <ScrollView>
          <ServiceBar services={ServiceModuleList.slice(0, 8)} />
          <GroupPanel />
        </ScrollView>
      </StatContext>
    </Provider>
  );
}
