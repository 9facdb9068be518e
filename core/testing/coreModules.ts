import { authReducer } from '~/core/login/auth';
import { orgActiveModule } from '~/core/people/activeOrg';
import { organizationModule } from '~/core/people/organizationSlice';
import { userInfoModule } from '~/core/people/userInfo';
import type { ReduxModule } from '~/core/store/AppStore';
import { async2 } from '~/core/store/asyncThunk';
import { asyncReducer } from '~/core/store/asyncTracking';

/** The slices that the hooks of `core` read, without their tasks. */
export const coreModules: readonly ReduxModule[] = [
  { namespace: 'auth', reducer: authReducer, ofUser: false },
  { namespace: 'async', reducer: asyncReducer, ofUser: false },
  { namespace: 'async2', reducer: async2, ofUser: false },
  organizationModule,
  orgActiveModule,
  userInfoModule,
];
