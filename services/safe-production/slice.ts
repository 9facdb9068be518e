import { combineReducers } from '@reduxjs/toolkit';

import type { ReduxModule } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';
import type { TicketRecord } from '~/core/ticket/model/TicketKind';
import { createRecordTable, type RecordTableState } from '~/core/workflow/createRecordTable';

import type { TripRecord } from './trips/endpoints';

declare module '~/core/store/AppStore' {
  interface RootState {
    safeProduction: {
      workDemand: RecordTableState<TicketRecord>;
      downloadDemand: RecordTableState<TicketRecord>;
      operationDemand: RecordTableState<TicketRecord>;
      trip: RecordTableState<TripRecord>;
    };
  }
}

/** The tickets that are under way, by the name of their kind. */
export const workDemand = createRecordTable<TicketRecord>({
  name: 'safeProduction/workDemand',
  select: state => state.safeProduction.workDemand,
  rows: 'replace',
});

/** The archived ones. */
export const downloadDemand = createRecordTable<TicketRecord>({
  name: 'downloadDemand',
  select: state => state.safeProduction.downloadDemand,
  rows: 'replace',
});

/** The switching tickets. A list's row leaves a loaded one whole. */
export const operationDemands = createRecordTable<TicketRecord>({
  name: 'operationDemand',
  select: state => state.safeProduction.operationDemand,
});

const tripTable = createRecordTable<TripRecord>({ name: 'safeProduction/trip', select: state => state.safeProduction.trip, rows: 'whole' });

/** The trips that the ledger has loaded. No call gives a single one. */
export const trips = tripTable.shelf('table');

export const safeProductionModule: ReduxModule = {
  namespace: 'safeProduction',
  reducer: resetReducer(
    combineReducers({
      workDemand: workDemand.reducer,
      downloadDemand: downloadDemand.reducer,
      operationDemand: operationDemands.reducer,
      trip: tripTable.reducer,
    }),
  ),
  ofUser: true,
};
