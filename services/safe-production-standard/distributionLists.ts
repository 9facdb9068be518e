import { createTicketList } from '~/core/ticket/list/createTicketList';
import { useStatusFilter } from '~/core/ticket/list/filters';

import { distributionFirst } from './kinds/distributionFirst';
import { distributionSecond } from './kinds/distributionSecond';

const ofBoth = { useFilter: useStatusFilter, opens: 'unchecked', reloadsOnReturn: true } as const;

export const FirstKindTaskList = createTicketList({
  ...ofBoth,
  title: distributionFirst.kind,
  kinds: [distributionFirst],
  paramsOf: (_, data) => ({ data }),
});

export const SecondKindTaskList = createTicketList({
  ...ofBoth,
  title: distributionSecond.kind,
  kinds: [distributionSecond],
  pageSize: 50,
});
