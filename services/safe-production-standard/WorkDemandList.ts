import { STEP_COLORS } from '~/services/safe-production/cards';
import { createTicketList } from '~/services/safe-production/ticket/list/createTicketList';
import { useStatusFilter } from '~/services/safe-production/ticket/list/filters';
import { keyOf, stepAt, textOf } from '~/services/safe-production/ticket/model/names';

import { pvStationFirst } from './kinds/pvStationFirst';
import { stationFirst } from './kinds/stationFirst';
import { stationSecond } from './kinds/stationSecond';
import { workDemand } from './slice';

const holders: Record<string, string> = { qf: 'tjqfr_name', js: 'tjjsr_name', xk: 'tjxkr_name', zj: 'gzfzr_name' };

export const WorkDemandList = createTicketList({
  title: '工作票',
  kinds: [pvStationFirst, stationFirst, stationSecond],
  shelfOf: ({ kind }) => workDemand.shelf(kind),
  useFilter: useStatusFilter,
  cardOf(kind, record) {
    const field = (snakeKey = '') => textOf(record[keyOf(kind, snakeKey)]);
    const step = stepAt(kind, record.status) ?? '';
    return {
      lines: [
        `${field('substation_name') || field('epowersystem_name')} ${field('dev_name')}`,
        `${field('status_name')}人 ${field(holders[step])}`,
      ],
      footer: `工作时间：${field('jhgz_kssj')}~${field('jhgz_jssj')}`,
      color: STEP_COLORS[step],
    };
  },
  opens: 'checked',
  paramsOf: ({ kind }) => ({ type: kind }),
  reloadsOnReturn: true,
});
