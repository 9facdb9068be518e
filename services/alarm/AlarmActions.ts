import { createAction } from '@reduxjs/toolkit';

export const AlarmActions = {
  /** Asks for the current alarms again. */
  queryAlarms: createAction('alarm/query_alarms#request'),
};
