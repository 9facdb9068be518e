import { createAction } from '@reduxjs/toolkit';

import type { AlarmId } from './legacyAlarm';

export const AlarmActions = {
  /** Asks for the current alarms again. */
  queryAlarms: createAction('alarm/query_alarms#request'),
  confirmAlarm: createAction('alarm/confirm_alarm#request', (soeId: AlarmId) => ({ payload: undefined, meta: { soeId } })),
};
