/*
 * Describes the requests that read and confirm alarms; `call` and `queryOf` carry them out
 * elsewhere. The two paged lists and the confirmation of everything turn their search into a query
 * in the same way, so the same search means the same alarms to each. Where nothing is found, the
 * lists give an empty page and the count gives null instead of an error.
 */
import dayjs from 'dayjs';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { ifNothingFound } from '~/core/api/ifNothingFound';
import { listOf } from '~/core/api/replyParts';
import { EMPTY_PAGE, entity, page, simple } from '~/core/api/takes';
import { normalizeSearchParams } from '~/core/tools/normalizeSearchParams';

import { AlarmEventType, AlarmSchema } from './alarmRecord';

export interface AlarmSearch {
  orgNo?: string;
  orgType?: string;
  alarmLevels?: string[];
  isProcessed?: boolean;
  appCode?: string;
  devId?: string;
  /**
   * The current list sends the same number as `limit` and as `pageSize`, 50 unless told otherwise.
   */
  limit?: number;
}

/** The first and the last day. */
export interface AlarmWindow {
  startDate: Date;
  endDate: Date;
}

type AlarmQueryParams = AlarmSearch & AlarmWindow & { pageNo?: number; pageSize?: number };

/**
 * `dayjs(undefined)` would be the present moment. Passing null instead makes a missing date
 * invalid, so it throws here and is not sent as today.
 */
function formatDay(date: Date) {
  const day = dayjs(date ?? null);
  if (!day.isValid()) throw new RangeError('Invalid time value');
  return day.format('YYYY-MM-DD');
}

/**
 * Days lose their time, and levels become one text: ['3', '2'] is sent as `3,2`.
 */
const normalizeAlarmQueryParams = ({ startDate, endDate, alarmLevels, ...params }: AlarmQueryParams) =>
  normalizeSearchParams({ ...params, startDate: formatDay(startDate), endDate: formatDay(endDate), alarmLevels: alarmLevels?.join(',') });

const PDM = 'pdm-microservice-business/pdm';

const alarmPage = (name: string, path: string) =>
  endpoint({
    name: ['alarm', name],
    via: 'micro',
    method: 'get',
    path,
    send: (params: AlarmQueryParams) => ({ query: normalizeAlarmQueryParams(params) }),
    background: true, // a push repeats it
    take: page(AlarmSchema),
    recover: ifNothingFound(EMPTY_PAGE),
  });

export const getAlarms = alarmPage('list', `${PDM}/current/alarm/page`);
export const getHistoricalAlarms = alarmPage('history', `${PDM}/history/alarm/page`);

/**
 * The name begins like that of the current list, so that what invalidates `alarmQueryKeys.list`
 * reaches the counts as well.
 */
export const getAlarmCount = endpoint({
  name: ['alarm', 'list', 'count'],
  via: 'micro',
  method: 'get',
  path: `${PDM}/current/alarm/count`,
  send: (orgNo?: string) => ({ query: { orgNo } }),
  background: true,
  take: entity<number | null>(z.number()),
  recover: ifNothingFound(null),
});

export const getAlarmEventTypes = endpoint({
  name: ['alarm', 'event-type'],
  via: 'micro',
  method: 'get',
  path: `${PDM}/current/alarm/authorized-event-type/list`,
  take: entity(listOf(AlarmEventType)),
});

/** Confirms every alarm that the search finds. */
export const postBatchAlarmConfirm = endpoint({
  name: 'confirm-all-alarms',
  via: 'micro',
  path: `${PDM}/current/alarm/confirm/one-key`,
  send: (params: AlarmQueryParams) => ({ query: normalizeAlarmQueryParams(params) }),
  writes: true,
  take: simple(),
});

export const postAlarmConfirm = endpoint({
  name: 'confirm-alarms',
  via: 'micro',
  path: `${PDM}/current/alarm/batch/confirm`,
  // Takes one id or several: '7' stays `7`, and ['1', '2'] becomes `1,2`.
  send: (eventIds: string | string[]) => ({ query: { eventIds: [eventIds].flat().join(',') } }),
  writes: true,
  take: simple(),
});
