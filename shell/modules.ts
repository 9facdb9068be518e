import { deviceHierarchyModule } from '~/core/equipment/deviceHierarchy';
import { deviceModule } from '~/core/equipment/legacy/deviceModule';
import { monitorDeviceModule } from '~/core/equipment/monitorDevice';
import { orgActiveModule } from '~/core/people/activeOrg';
import { organizationModule } from '~/core/people/organizationSlice';
import { userInfoModule } from '~/core/people/userInfo';
import { dictCodeModule } from '~/core/pick/dictCodes';
import { authReduxModule } from '~/core/session/authFlow';
import type { ReduxModule } from '~/core/store/AppStore';
import { async2 } from '~/core/store/asyncThunk';
import { asyncReducer } from '~/core/store/asyncTracking';
import locationReducer from '~/core/store/locationMiddleware';
import { measure } from '~/core/store/measure';
import { clearRequestFlags, readOldestState } from '~/core/store/persistence';
import { resReducer, resSaga } from '~/core/store/res';
import { resource } from '~/core/store/resource/resource';
import { alarmModule } from '~/services/alarm/slice';
import { architectureModule } from '~/services/architecture/slice';
import { checkInModule } from '~/services/checkin/slice';
import { electricitySellingModule } from '~/services/electricity-selling/slice';
import { energyConsumptionModule } from '~/services/energy-consumption/slice';
import { energyModule, energyStateModule } from '~/services/energy-state/slice';
import { fireAssetManageModule } from '~/services/fire-asset-manage/slice';
import { modelModule } from '~/services/model/slice';
import { monitorModule } from '~/services/monitor/slice';
import { patrolModule } from '~/services/patrol/slice';
import { pvModule } from '~/services/pv/slice';
import { servicesModule } from '~/services/registry/slice';
import { debugRecordModule, repairModule } from '~/services/repair/slice';
import { safeProductionStandardModule } from '~/services/safe-production-standard/slice';
import { safeProductionModule } from '~/services/safe-production/slice';
import { scanLoginModule } from '~/services/scan-login/slice';
import { testReportModule } from '~/services/test-report/slice';
import { wiringModule } from '~/services/wiring/slice';

import { agreementModule } from './agreement/slice';

/**
 * The slices of the legacy store. Those with a task come first, in the order in which the tasks start:
 * auth, alarm, res, energyState, device, monitor, model, electricitySelling, agreement.
 */
export const modules: readonly ReduxModule[] = [
  authReduxModule,
  alarmModule,
  { namespace: 'res', reducer: resReducer, saga: resSaga, ofUser: true },
  energyStateModule,
  deviceModule,
  monitorModule,
  modelModule,
  electricitySellingModule,
  agreementModule,
  {
    namespace: 'resource',
    reducer: resource,
    ofUser: true,
    persist: {
      key: 'resource',
      version: 2,
      blacklist: ['codeInvalid'],
      revive: clearRequestFlags,
      getOlderState: () => readOldestState('resource'),
    },
  },
  { namespace: 'measure', reducer: measure, ofUser: true },
  deviceHierarchyModule,
  servicesModule,
  patrolModule,
  repairModule,
  debugRecordModule,
  energyModule,
  energyConsumptionModule,
  architectureModule,
  pvModule,
  { namespace: 'async2', reducer: async2, ofUser: false },
  dictCodeModule,
  organizationModule,
  orgActiveModule,
  userInfoModule,
  { namespace: 'locaton', reducer: locationReducer, ofUser: false },
  { namespace: 'async', reducer: asyncReducer, ofUser: false },
  safeProductionModule,
  safeProductionStandardModule,
  checkInModule,
  scanLoginModule,
  monitorDeviceModule,
  wiringModule,
  testReportModule,
  fireAssetManageModule,
];
