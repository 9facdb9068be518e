import { DRAFT, keyOf, stepAt, textOf } from './names';
import type { CardTexts, TicketKind, TicketLooks, TicketRecord, TicketStep } from './TicketKind';

const AMBER = '#edb656';
const GREEN = '#52cc7a';
const BLUE = '#187cf5';

/** Of the tag, by the code of the step. A draft has the brand's, and a step that is not named here is one of signing. */
const colors: Readonly<Record<string, string | undefined>> = { [DRAFT]: undefined, xk: GREEN, xlxk: GREEN, sh: GREEN, zj: BLUE };

const aboutOf = ({ about }: TicketLooks, record: TicketRecord) =>
  about
    .map(field => textOf(record[field]))
    .filter(Boolean)
    .join(' ');

function workTimeOf(kind: TicketKind, { time }: TicketLooks, record: TicketRecord) {
  if (time === null) return undefined;
  const [from, to] = ['kssj', 'jssj'].map(edge => textOf(record[keyOf(kind, `${kind.period}_${edge}`)]));
  return `工作时间：${from}~${to}`;
}

/** "签发人 张三", of the person whom the ticket waits for. */
function holderOf(kind: TicketKind, { brief, nobody = '暂无' }: TicketLooks, record: TicketRecord, named: TicketStep['named']) {
  const status = textOf(record[keyOf(kind, 'status_name')]);
  if (brief || (nobody === null && !(named && status))) return undefined;
  const person = named && textOf(record[keyOf(kind, `${named}_name`)]);
  return `${status}人 ${person || (nobody ?? '')}`;
}

/** Of a ticket under way. */
export function cardOf(kind: TicketKind, record: TicketRecord): CardTexts {
  const { card, steps } = kind;
  const code = stepAt(kind, record.status) ?? '';
  const step = steps[code];
  if (typeof card === 'function') return card(record, step);

  return {
    lines: [aboutOf(card, record), holderOf(kind, card, record, step?.named)],
    footer: card.time ? `${card.time[0]}：${textOf(record[card.time[1]])}` : workTimeOf(kind, card, record),
    color: step && (code in colors ? colors[code] : AMBER),
  };
}

export function archivedCardOf(kind: TicketKind, record: TicketRecord): CardTexts {
  const { card } = kind;
  if (typeof card === 'function') return card(record);

  const [label, field] = card.doneBy ?? ['工作负责人', 'gzfzr_name'];
  const person = textOf(record[field]);
  return {
    lines: card.brief ? [person] : [aboutOf(card, record), `${label}：${person}`],
    footer: workTimeOf(kind, card, record),
    color: BLUE,
  };
}
