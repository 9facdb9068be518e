import { combineReducers } from '@reduxjs/toolkit';

import type { ReduxModule } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';
import type { TicketRecord } from '~/core/ticket/model/TicketKind';
import { createRecordTable, type RecordTableState } from '~/core/workflow/createRecordTable';

declare module '~/core/store/AppStore' {
  interface RootState {
    safeProductionStandard: { workDemand: RecordTableState<TicketRecord>; operationDemand: RecordTableState<TicketRecord> };
  }
}

/** The work tickets of substations and PV stations, by the name of their kind. */
export const workDemand = createRecordTable<TicketRecord>({
  name: 'safeProductionStandard/workDemand',
  select: state => state.safeProductionStandard.workDemand,
  rows: 'replace',
});

export const operationDemand = createRecordTable<TicketRecord>({
  name: 'safeProductionStandard/operationDemand',
  select: state => state.safeProductionStandard.operationDemand,
  rows: 'replace',
});

export const safeProductionStandardModule: ReduxModule = {
  namespace: 'safeProductionStandard',
  reducer: resetReducer(combineReducers({ operationDemand: operationDemand.reducer, workDemand: workDemand.reducer })),
  ofUser: true,
};
