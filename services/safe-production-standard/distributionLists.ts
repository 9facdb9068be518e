import { createTicketList } from '~/services/safe-production/ticket/list/createTicketList';
import { useStatusFilter } from '~/services/safe-production/ticket/list/filters';
import { stepAt, textOf } from '~/services/safe-production/ticket/model/names';
import type { TicketRecord } from '~/services/safe-production/ticket/model/TicketKind';

import { distributionFirst } from './kinds/distributionFirst';
import { distributionSecond } from './kinds/distributionSecond';

type Named = readonly [role: string, field: string];

const leader: Named = ['工作负责人', 'gzfzrName'];
const namedAt: Record<string, Named> = { qf: ['签发人', 'qfrName'], xk: ['许可人', 'xkrName'], zj: ['终结人', 'zjrName'] };

const cardOf = (record: TicketRecord, [role, field]: Named, times: readonly unknown[]) => ({
  lines: [`${role}: ${textOf(record[field])}`] as const,
  footer: `工作时间: ${times.map(textOf).filter(Boolean).join(' - ')}`,
});

const ofBoth = { useFilter: useStatusFilter, opens: 'unchecked', reloadsOnReturn: true } as const;

export const FirstKindTaskList = createTicketList({
  ...ofBoth,
  title: distributionFirst.kind,
  kinds: [distributionFirst],
  cardOf: (kind, record) =>
    cardOf(record, namedAt[stepAt(kind, record.status) ?? ''] ?? leader, [record.planWorkStartTime, record.planWorkEndTime]),
  paramsOf: (_, data) => ({ data }),
});

export const SecondKindTaskList = createTicketList({
  ...ofBoth,
  title: distributionSecond.kind,
  kinds: [distributionSecond],
  pageSize: 50,
  // Unlike the ticket, its row spells these in lower case.
  cardOf: (_, record) => cardOf(record, leader, [record.jhkssj, record.jhjssj]),
});
