import { createAction } from '@reduxjs/toolkit';

import type { AlarmId } from './legacyAlarm';

export const AlarmActions = {
  /** Asks for the current alarms again. */
  queryAlarms: createAction('alarm/query_alarms#request'),
  /** `failure` words the notice when it comes to one. */
  confirmAlarm: createAction('alarm/confirm_alarm#request', (soeId: AlarmId, failure = () => '确认失败') => ({
    payload: undefined,
    meta: { soeId, failure },
  })),
};
