import { combineReducers } from '@reduxjs/toolkit';

import type { UnitState } from '~/core/energy/createUnitSlice';
import type { ReduxModule } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';

import { elecMonitorReducer, type ElecMonitorState } from './state/elecMonitor';
import { elementReducer, type ElementState } from './state/element';
import type { Factory } from './state/endpoints';
import { factorySlice } from './state/factory';
import { productionReportReducer, type ProductionReportState } from './state/productionReport';
import { teamReducer, type TeamState } from './state/team';
import { teamAccessReducer, type TeamAccessState } from './state/teamAccess';

declare module '~/core/store/AppStore' {
  interface RootState {
    energyConsumption: {
      factory: UnitState<Factory>;
      element: ElementState;
      team: TeamState;
      productionReport: ProductionReportState;
      elecMonitor: ElecMonitorState;
      teamAccess: TeamAccessState;
    };
  }
}

const reducer = combineReducers({
  factory: factorySlice.reducer,
  element: elementReducer,
  team: teamReducer,
  productionReport: productionReportReducer,
  elecMonitor: elecMonitorReducer,
  teamAccess: teamAccessReducer,
});

export const energyConsumptionModule: ReduxModule = { namespace: 'energyConsumption', reducer: resetReducer(reducer), ofUser: true };
