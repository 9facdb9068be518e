import { createTicketList } from '~/core/ticket/list/createTicketList';
import { useArchiveFilter, useStatusFilter } from '~/core/ticket/list/filters';

import { archivedKinds, workKinds } from './kinds/listed';
import { operationDemand } from './kinds/operationDemand';
import { downloadDemand, operationDemands, workDemand } from './slice';

export const WorkDemandList = createTicketList({
  title: '工作票',
  kinds: workKinds,
  shelfOf: ({ kind }) => workDemand.shelf(kind),
  useFilter: useStatusFilter,
  opens: 'checked',
  drafts: ({ kind }) => ({ title: `${kind}拟票`, enabled: true }),
  exports: true,
  reloadsOnReturn: true,
});

export const OperationDemandList = createTicketList({
  title: '操作票',
  kinds: [operationDemand],
  shelfOf: ({ kind }) => operationDemands.shelf(kind),
  useFilter: useStatusFilter,
  opens: 'checked',
  drafts: () => ({ headTitle: '操作票拟票', enabled: true }),
  exports: true,
  reloadsOnReturn: true,
});

export const DownloadDemandList = createTicketList({
  title: '电子两票',
  kinds: archivedKinds,
  shelfOf: ({ kind }) => downloadDemand.shelf(kind),
  useFilter: useArchiveFilter,
  isArchive: true,
  exports: true,
});
