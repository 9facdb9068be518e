import { defineTicket, type TicketParams } from '~/core/ticket/defineTicket';
import { textOf } from '~/core/ticket/model/names';

import { operationDemand } from './kinds/operationDemand';
import { operationDemands } from './slice';

interface Params extends TicketParams {
  /** Given when the ticket is opened for drafting. */
  headTitle?: string;
}

export const OperationDemand = defineTicket<Params>(operationDemand, {
  serves: 'all',
  shelf: operationDemands.shelf(operationDemand.kind),
  showsDraft: ({ headTitle, uuid }) => Boolean(headTitle) || !uuid,
  textParams: ['headTitle'],
  title: ({ record, params }) => params.headTitle || textOf(record?.taskNo),
}).Screen;
