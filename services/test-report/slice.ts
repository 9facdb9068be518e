import type { ReduxModule } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';
import { createRecordTable, type RecordTableState } from '~/core/workflow/createRecordTable';

import type { TrialInfo } from './endpoints';

declare module '~/core/store/AppStore' {
  interface RootState {
    testReport: RecordTableState<TrialInfo, 'table'>;
  }
}

const reports = createRecordTable<TrialInfo, 'table'>({ name: 'testReport', select: ({ testReport }) => testReport });

export const testReportShelf = reports.shelf('table');

export const testReportModule: ReduxModule = { namespace: 'testReport', reducer: resetReducer(reports.reducer), ofUser: true };
