import { createRowEditor } from '~/core/ticket/createRowEditor';
import { defineTicket, type TicketParams } from '~/core/ticket/defineTicket';
import { useRows } from '~/core/ticket/table/useRows';

import { pvPeriods, pvStationFirst, pvTasks } from './kinds/pvStationFirst';
import { workDemand } from './slice';

function useTaskRows({ uuid = '' }: TicketParams) {
  const { isThere, rowsIn } = useRows(pvStationFirst, pvTasks, uuid);
  return isThere ? rowsIn({}) : undefined;
}

export const PhotovoltaicSubstationFirst = defineTicket(pvStationFirst, {
  shelf: workDemand.shelf(pvStationFirst.kind),
  question: null,
  useExtras: useTaskRows,
  adds: tasks => ({ work_content_list: tasks }),
}).Screen;

export const PhotovoltaicWorkDemandPeriodEdit = createRowEditor(pvStationFirst, pvPeriods);
