import { defineTicket, type TicketSettings } from '~/core/ticket/defineTicket';
import { DRAFT, stepAt } from '~/core/ticket/model/names';
import type { TicketKind } from '~/core/ticket/model/TicketKind';

import { backBrake } from './kinds/backBrake';
import { backBrakeNetwork } from './kinds/backBrakeNetwork';
import { backBrakeNew, backBrakePhotovoltaic } from './kinds/backBrakeNew';
import { safetyPrecaution } from './kinds/safetyPrecaution';
import { operationDemand } from './slice';

const screenOf = (kind: TicketKind, settings?: TicketSettings) =>
  defineTicket(kind, { shelf: operationDemand.shelf(kind.kind), question: null, barred: { buttons: 'off', inputs: 'open' }, ...settings })
    .Screen;

export const BackBrake = screenOf(backBrake);
export const BackBrakeNew = screenOf(backBrakeNew);
export const BackBrakePhotovoltaic = screenOf(backBrakePhotovoltaic);
export const SafetyPrecaution = screenOf(safetyPrecaution, { fallbackTab: 0 });

export const BackBrakeNetwork = screenOf(backBrakeNetwork, {
  serves: 'all',
  opensOn: 'step0',
  followsAfter: ({ step }) => ((stepAt(backBrakeNetwork, step) ?? DRAFT) === DRAFT ? undefined : 320),
  // The server may have given the new draft another number than the one that it proposed.
  reloads: ({ record }) => !record.uuid,
});
