import { createRowEditor } from '~/core/ticket/createRowEditor';
import { defineTicket, type TicketSettings } from '~/core/ticket/defineTicket';
import type { TicketKind } from '~/core/ticket/model/TicketKind';

import { circuitFirst } from './kinds/circuitFirst';
import { circuitSecond } from './kinds/circuitSecond';
import { electricPowerRepair } from './kinds/electricPowerRepair';
import { flameFirst, flameSecond } from './kinds/hotWork';
import { sendWorker } from './kinds/sendWorker';
import { stationFirst } from './kinds/stationFirst';
import { stationSecond } from './kinds/stationSecond';
import { workPeriods } from './kinds/tables';
import { workDemand } from './slice';

const screenOf = (kind: TicketKind, settings?: TicketSettings) =>
  defineTicket(kind, { shelf: workDemand.shelf(kind.kind), ...settings }).Screen;

export const TransformSubstationFirst = screenOf(stationFirst, { opensOn: 'step0' });
export const TransformSubstationSecond = screenOf(stationSecond);
export const CircuitFirst = screenOf(circuitFirst);
export const CircuitSecond = screenOf(circuitSecond);
export const FlameFirst = screenOf(flameFirst);
export const FlameSecond = screenOf(flameSecond);
export const ElectricPowerRepair = screenOf(electricPowerRepair);
export const SendWorker = screenOf(sendWorker);

export const WriteTransformSubstationFirst = screenOf(stationFirst, { serves: 'draft' });
export const WriteTransformSubstationSecond = screenOf(stationSecond, { serves: 'draft' });
export const WriteCircuitFirst = screenOf(circuitFirst, { serves: 'draft' });
export const WriteCircuitSecond = screenOf(circuitSecond, { serves: 'draft' });

export const WorkDemandPeriodEdit = createRowEditor(stationFirst, workPeriods);
