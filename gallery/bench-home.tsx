import { once } from 'es-toolkit';
import type { ComponentProps } from 'react';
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

// As in the app, the store outlives the home. Not made at import: the first store in a page is the one that a sign-in reaches.
const getStore = once(() => {
  const store = configStore(modules);
  // Else each opening would ask for the counts in vain.
  store.dispatch(loadPatrolCount.fulfilled(3, '', undefined));
  store.dispatch(loadRepairCount.fulfilled(2, '', undefined));
  return store;
});

/** The tiles of the home. Without a sign-in they are all there; with one, the gallery would lack their routes and show none. */
export default function BenchHome() {
  return (
    <Provider store={getStore() as ComponentProps<typeof Provider>['store']}>
      <StatContext value={stat}>
        <ScrollView>
          <ServiceBar services={ServiceModuleList.slice(0, 8)} />
          <GroupPanel />
        </ScrollView>
      </StatContext>
    </Provider>
  );
}
