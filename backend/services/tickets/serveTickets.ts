/*
 * Puts one ticket kind on the server: the filtered list, the single record, a write path for each
 * step and the tables beside the record. `serveTickets` is the entry and registers everything
 * through the Serving of the kind's manner. Handlers keep no state here: they read from and write
 * to the `Tickets` object, whose `told` shapes a record before it leaves.
 */
import { groupBy, omit, pick, pickBy } from 'es-toolkit';

import { keyOf, pathsOf, statusOf, stepAt, textOf } from '~/core/ticket/model/names';
import type { TicketKind } from '~/core/ticket/model/TicketKind';

import { refuse, type Call } from '../../answer';
import { orgsUnder } from '../../world/organisations';
import type { Tickets } from '../../world/tickets/defineTickets';
import { serveTables } from './serveTables';
import { servingOf } from './servingOf';

/** Names and times, which are on every card. */
const isOnEach = (key: string) => /^(uuid|status|task_?no|planWork\w+)$|(name|kssj|jssj)$/i.test(key);

/**
 * A card that is a function names no fields, so only those of `isOnEach` are sent. A missing
 * `time` or `doneBy` leaves undefined in the list, which matches no key.
 */
const onCardOf = ({ card }: TicketKind) => (typeof card === 'function' ? [] : [...card.about, card.time?.[1], card.doneBy?.[1]]);

function listed({ kind, list: seenBy, told }: Tickets, { user, args }: Call) {
  const statuses = textOf(args.status).split(',').filter(Boolean);
  const units = orgsUnder(textOf(args.org_no)).map(({ orgNo }) => orgNo);
  // Times are compared as texts, so both sides need the same year-first form. An empty `from`
  // excludes nothing, since every text is at least as great as the empty one; an empty `to` has to
  // be let through separately.
  const [from, to] = [textOf(args[`${kind.period}_kssj`]), textOf(args[`${kind.period}_jssj`])];
  const found = seenBy(user).filter(({ record }) => {
    const start = textOf(record[keyOf(kind, `${kind.period}_kssj`)]);
    if (statuses.length > 0 && !statuses.includes(record.status)) return false;
    return (!args.org_no || units.includes(textOf(record[keyOf(kind, 'org_no')]))) && start >= from && (!to || start <= to);
  });
  const onCard = onCardOf(kind);
  return found.map(({ record }) => pickBy(told(record), (_, key) => isOnEach(String(key)) || onCard.includes(String(key))));
}

function serveSteps(tickets: Tickets): void {
  const { kind } = tickets;
  const serve = servingOf(kind);
  for (const intent of ['save', 'send'] as const) {
    // Steps are grouped by path, so that each path gets one handler. `more` is empty when a path
    // belongs to a single step, and then the status in the body isn't consulted.
    for (const [path, [only, ...more]] of Object.entries(groupBy(Object.keys(kind.steps), code => pathsOf(kind).write(code, intent)))) {
      serve.write(path, ({ args, texts, user }) => {
        // Where all steps share a path, the body says which one is meant.
        const code = (more.length > 0 ? stepAt(kind, args.status) : only) ?? refuse('未知的流程状态');
        // A form can't tell one picture from a list of one, nor none from no list. A "0" says that there is none left.
        const attachUrl = args.isSaveAttachment !== undefined && { attachUrl: texts('attachUrl').filter(Boolean) };
        // The raw `attachUrl` is always taken out. Without `isSaveAttachment` nothing replaces it,
        // as spreading false adds no key, so the write carries no word on attachments.
        const record = tickets.write(code, intent, { ...omit(args, ['attachUrl']), ...attachUrl }, user);
        return { uuid: record.uuid, task_no: record[keyOf(kind, 'task_no')] };
      });
    }
  }
  // Only the fields that `before` lists are taken from the request. The uuid and the status come
  // after them, so the step decides the status, whatever the body says.
  for (const [code, { before }] of Object.entries(kind.steps)) {
    if (!before) continue;
    serve.write(`${kind.path}/${before.method}`, ({ args, text, user }) => {
      tickets.save({ ...pick(args, before.fields), uuid: text('uuid'), status: statusOf(kind, code) }, user);
    });
  }
}

/** Answers for a kind: its list, its record, the writes of its steps, and its tables. */
export function serveTickets(tickets: Tickets): void {
  const { kind } = tickets;
  const paths = pathsOf(kind);
  const serve = servingOf(kind);
  serve.list(paths.list, call => listed(tickets, call), kind.carriers?.list);
  serve.record(paths.detail, ({ text, number, user }) => {
    // A kind without flags has no blank form here, and its record is looked up by uuid.
    const isNew = kind.flags && number('flag') === kind.flags.blank;
    // The empty list stands only where the told record brings no `attachUrl` of its own.
    return { attachUrl: [], ...tickets.told(isNew ? tickets.propose({}, user) : tickets.get(text('uuid'), user).record) };
  });
  serveSteps(tickets);
  serveTables(tickets);
}
