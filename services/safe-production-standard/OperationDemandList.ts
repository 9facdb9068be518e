import { createTicketList } from '~/core/ticket/list/createTicketList';
import { useStatusFilter } from '~/core/ticket/list/filters';

import { backBrake } from './kinds/backBrake';
import { backBrakeNetwork } from './kinds/backBrakeNetwork';
import { backBrakeNew, backBrakePhotovoltaic } from './kinds/backBrakeNew';
import { safetyPrecaution } from './kinds/safetyPrecaution';
import { operationDemand } from './slice';

export const OperationDemandList = createTicketList({
  title: '操作票',
  kinds: [backBrakePhotovoltaic, backBrakeNew, backBrakeNetwork, backBrake, safetyPrecaution],
  shelfOf: ({ kind }) => operationDemand.shelf(kind),
  useFilter: useStatusFilter,
  opens: 'checked',
  drafts: () => ({}),
  reloadsOnReturn: true,
});
