import { STEP_COLORS } from '~/services/safe-production/cards';
import { createTicketList } from '~/services/safe-production/ticket/list/createTicketList';
import { useStatusFilter } from '~/services/safe-production/ticket/list/filters';
import type { CardTexts } from '~/services/safe-production/ticket/list/TicketCard';
import { stepAt, textOf } from '~/services/safe-production/ticket/model/names';
import type { TicketKind, TicketRecord } from '~/services/safe-production/ticket/model/TicketKind';

import { backBrake } from './kinds/backBrake';
import { backBrakeNetwork } from './kinds/backBrakeNetwork';
import { backBrakeNew, backBrakePhotovoltaic } from './kinds/backBrakeNew';
import { safetyPrecaution } from './kinds/safetyPrecaution';
import { operationDemand } from './slice';

interface Card {
  place: string;
  time: readonly [label: string, field: string];
  /** Whom the ticket waits for at 终结, where that is not `tjzjrName`. */
  finisher?: string;
}

const cards: Record<string, Card> = {
  [backBrakePhotovoltaic.kind]: { place: 'epowersystemName', time: ['预发时间', 'yfTime'] },
  [backBrakeNew.kind]: { place: 'substationName', time: ['预发时间', 'yfTime'] },
  [backBrakeNetwork.kind]: { place: 'xlName', time: ['开票时间', 'kpTime'] },
  [backBrake.kind]: { place: 'substationName', time: ['发令时间', 'flTime'], finisher: 'czyName' },
  [safetyPrecaution.kind]: { place: 'substationName', time: ['收到操作票时间', 'sdgzpTime'] },
};

function cardOf(kind: TicketKind, record: TicketRecord): CardTexts {
  const { place, time, finisher = 'tjzjrName' } = cards[kind.kind] ?? {};
  const fieldOf = (name = '') => textOf(record[name]);
  const holders: Record<string, string> = { xk: 'tjxkrName', sh: 'tjshrName', zj: finisher };
  const step = stepAt(kind, record.status) ?? '';
  return {
    lines: [
      [place, 'devName', 'czrw'].map(fieldOf).filter(Boolean).join(' '),
      `${fieldOf('statusName')}人 ${fieldOf(holders[step]) || '暂无'}`,
    ],
    footer: time && `${time[0]}：${fieldOf(time[1])}`,
    color: STEP_COLORS[step],
  };
}

export const OperationDemandList = createTicketList({
  title: '操作票',
  kinds: [backBrakePhotovoltaic, backBrakeNew, backBrakeNetwork, backBrake, safetyPrecaution],
  shelfOf: ({ kind }) => operationDemand.shelf(kind),
  useFilter: useStatusFilter,
  cardOf,
  opens: 'checked',
  drafts: () => ({}),
  reloadsOnReturn: true,
});
