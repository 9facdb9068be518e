import { WorkDemandType } from './kinds/common';
import type { CardTexts } from './ticket/list/TicketCard';
import { keyOf, stepAt, textOf } from './ticket/model/names';
import type { TicketKind, TicketRecord } from './ticket/model/TicketKind';

interface Card {
  /** The fields of the first line. */
  about: readonly string[];
  /** It names nobody on a second line. In the archive, its first line is the work leader. */
  brief?: boolean;
  timeless?: boolean;
  /** Who finishes it, and who is named in the archive, where that is not the work leader. */
  finisher?: string;
  doneBy?: readonly [label: string, field: string];
}

const inSubstation = { about: ['substation_name', 'dev_name'] };
const onLine = { about: ['sdline_name', 'dev_name'] };
const hotWork = { about: ['dhgznr'], brief: true };

const cards: Record<string, Card> = {
  [WorkDemandType.STATION_FIRST]: inSubstation,
  [WorkDemandType.STATION_SECOND]: inSubstation,
  [WorkDemandType.CIRCUIT_FIRST]: onLine,
  [WorkDemandType.CIRCUIT_SECOND]: onLine,
  [WorkDemandType.FLAME_FIRST]: hotWork,
  [WorkDemandType.FLAME_SECOND]: hotWork,
  [WorkDemandType.SEND_WORKER]: { about: ['gznr'], brief: true },
  [WorkDemandType.ELECTRIC_POWER_REPAIR]: { about: ['qxrw'], timeless: true, finisher: 'tjzjr_name' },
  操作票: { about: ['substationName', 'devName', 'czrw'], doneBy: ['操作人', 'czyName'] },
};

const AMBER = '#edb656';
const GREEN = '#52cc7a';
const BLUE = '#187cf5';

/** Of a card's tag, by the step at which its ticket waits. */
export const STEP_COLORS: Record<string, string> = { qf: AMBER, js: AMBER, xk: GREEN, xlxk: GREEN, sh: GREEN, zj: BLUE };

function textsOf(kind: TicketKind, record: TicketRecord) {
  const card = cards[kind.kind] ?? { about: [] };
  const [from, to] = ['kssj', 'jssj'].map(edge => textOf(record[keyOf(kind, `${kind.period}_${edge}`)]));
  return {
    card,
    about: card.about.map(field => textOf(record[field])).join(' '),
    footer: card.timeless ? undefined : `工作时间：${from}~${to}`,
  };
}

/** Of a ticket under way: it names the person whom the ticket waits for. */
export function workCardOf(kind: TicketKind, record: TicketRecord): CardTexts {
  const { card, about, footer } = textsOf(kind, record);
  const byStep: Record<string, string> = {
    qf: 'tjqfr_name',
    js: 'tjjsr_name',
    xk: 'tjxkr_name',
    xlxk: 'tjxkr_name',
    zj: card.finisher ?? 'gzfzr_name',
  };
  const step = stepAt(kind, record.status) ?? '';
  const [person, color] = [byStep[step], STEP_COLORS[step]];
  const waitsFor = `${textOf(record.status_name)}人 ${person ? textOf(record[person]) : '暂无'}`;
  return { lines: [about, card.brief ? undefined : waitsFor], footer, color };
}

const operationWaits: Record<string, string> = {
  qf: 'tjqfrName',
  xk: 'tjxkrName',
  zj: 'tjzjrName',
};

/** Of a switching ticket under way. */
export function operationCardOf(kind: TicketKind, record: TicketRecord): CardTexts {
  const step = stepAt(kind, record.status) ?? '';
  const [person, color] = [operationWaits[step], STEP_COLORS[step]];
  const status = textOf(record.statusName);
  const waitsFor = person && status ? `${status}人 ${textOf(record[person])}` : undefined;
  return { lines: [textsOf(kind, record).about, waitsFor], footer: `发令时间：${textOf(record.flTime)}`, color };
}

export function archivedCardOf(kind: TicketKind, record: TicketRecord): CardTexts {
  const { card, about, footer } = textsOf(kind, record);
  const [label, field] = card.doneBy ?? ['工作负责人', 'gzfzr_name'];
  const person = textOf(record[field]);
  return { lines: card.brief ? [person] : [about, `${label}：${person}`], footer, color: BLUE };
}
