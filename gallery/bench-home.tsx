import { useState, type ComponentProps } from 'react';
import { ScrollView } from 'react-native';
import { Provider } from 'react-redux';

import { authReducer } from '~/core/login/auth';
import { configStore } from '~/core/store/configStore';
import { loadPatrolCount, patrolModule } from '~/services/patrol/slice';
import { ServiceModuleList } from '~/services/registry/registry';
import { ServiceBar } from '~/services/registry/ServiceBar';
import { servicesModule } from '~/services/registry/slice';
import { loadRepairCount, repairModule } from '~/services/repair/slice';
import { type Stat, StatContext } from '~/services/usage/useStat';
import { GroupPanel } from '~/tabs/preview/GroupPanel';

const modules = [{ namespace: 'auth', reducer: authReducer, ofUser: false }, servicesModule, patrolModule, repairModule];

const stat = { hintTargetModule() {} } as unknown as Stat;

/** The tiles of the home. Without a sign-in they are all there; with one, the gallery would lack their routes and show none. */
export default function BenchHome() {
  // Made only here: the first store in a page is the one that a sign-in reaches.
  const [store] = useState(() => {
    const made = configStore(modules);
    // Else each opening would ask for the counts in vain.
    made.dispatch(loadPatrolCount.fulfilled(3, '', undefined));
    made.dispatch(loadRepairCount.fulfilled(2, '', undefined));
    return made;
  });
  return (
    <Provider store={store as ComponentProps<typeof Provider>['store']}>
      <StatContext value={stat}>
        <ScrollView>
          <ServiceBar services={ServiceModuleList.slice(0, 8)} />
          <GroupPanel />
        </ScrollView>
      </StatContext>
    </Provider>
  );
}
