import { createRowEditor } from '~/core/ticket/createRowEditor';
import { defineTicket } from '~/core/ticket/defineTicket';
import type { TicketKind } from '~/core/ticket/model/TicketKind';

import { stationFirst, stationPeriods } from './kinds/stationFirst';
import { stationSecond } from './kinds/stationSecond';
import { workDemand } from './slice';

const screenOf = (kind: TicketKind) => defineTicket(kind, { shelf: workDemand.shelf(kind.kind), question: null }).Screen;

export const TransformSubstationFirst = screenOf(stationFirst);
export const TransformSubstationSecond = screenOf(stationSecond);

export const WorkDemandPeriodEdit = createRowEditor(stationFirst, stationPeriods);
