import { combineReducers, createReducer } from '@reduxjs/toolkit';

import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';
import { createRecordTable, type RecordTableState } from '~/core/workflow/createRecordTable';
import { createCountLoad, type Count } from '~/services/registry/count';

import { getRepairTaskCount } from './getRepairTaskCount';
import type { DebugRecord, RepairTaskRecord } from './records';

interface RepairTaskState {
  /** Of the unfinished orders; none before it was loaded. */
  count: Count | null;
  records: RecordTableState<RepairTaskRecord, 'table'>;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    repairTask: RepairTaskState;
    debugRecord: RecordTableState<DebugRecord, 'table'>;
  }
}

/** Takes the number of the organisation. */
export const loadRepairCount = createCountLoad('repair/loadRepairCount', getRepairTaskCount);

export const RepairTaskSelectors = {
  repairCount: ({ repairTask }: RootState) => repairTask.count ?? undefined,
};

const orders = createRecordTable<RepairTaskRecord, 'table'>({ name: 'repair-task', select: state => state.repairTask.records });
const faults = createRecordTable<DebugRecord, 'table'>({ name: 'debug-record', select: state => state.debugRecord });

export const repairTaskShelf = orders.shelf('table');
export const debugRecordShelf = faults.shelf('table');

const count = createReducer<Count | null>(null, builder => builder.addCase(loadRepairCount.fulfilled, (_, { payload }) => payload));

export const repairTaskReducer = resetReducer(combineReducers({ count, records: orders.reducer }));
export const debugRecordReducer = resetReducer(faults.reducer);

export const repairModule: ReduxModule = { namespace: 'repairTask', reducer: repairTaskReducer, ofUser: true };
export const debugRecordModule: ReduxModule = { namespace: 'debugRecord', reducer: debugRecordReducer, ofUser: true };
