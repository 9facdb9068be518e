import { createTicketList } from '~/core/ticket/list/createTicketList';
import { useStatusFilter } from '~/core/ticket/list/filters';

import { pvStationFirst } from './kinds/pvStationFirst';
import { stationFirst } from './kinds/stationFirst';
import { stationSecond } from './kinds/stationSecond';
import { workDemand } from './slice';

export const WorkDemandList = createTicketList({
  title: '工作票',
  kinds: [pvStationFirst, stationFirst, stationSecond],
  shelfOf: ({ kind }) => workDemand.shelf(kind),
  useFilter: useStatusFilter,
  opens: 'checked',
  paramsOf: ({ kind }) => ({ type: kind }),
  reloadsOnReturn: true,
});
