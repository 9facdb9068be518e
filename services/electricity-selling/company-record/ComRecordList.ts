import { call } from '~/core/api/call';

import { createFilteredList } from '../parts/createFilteredList';
import { ComRecordListItem } from './ComRecordListItem';
import { ComRecordStatusConfigMap } from './ComRecordStatus';
import { listFollowedRecords } from './endpoints';

/** The records that the user follows. */
export const ComRecordList = createFilteredList({
  filters: [{ name: '全部', color: '#B3B3B3' }, ...Object.entries(ComRecordStatusConfigMap).map(([code, looks]) => ({ code, ...looks }))],
  request: (recordStatus, page, options) => call(listFollowedRecords, { ...page, recordStatus }, options),
  Card: ComRecordListItem,
  detail: 'ComRecordDetail',
  paramsOf: ({ uuid }) => ({ uuid }),
});
