/*
 * Sets up the endpoints of each kind of ticket from its description: list, detail, PDF, workflow
 * steps, tables and attachments. `serveTickets` does this for one kind; the paths come from the
 * kind, and `servingOf` picks how replies are wrapped. Handlers therefore return bare payloads and
 * needn't know which service they answer for. Reading and writing go through the `Tickets` object
 * and the row functions, which get the user with each call.
 */
import { groupBy, omit, pick, pickBy, uniqBy } from 'es-toolkit';

import { keyOf, pathsOf, statusOf, stepAt, tablePathsOf, textOf } from '~/services/safe-production/ticket/model/names';
import { MoveType } from '~/services/safe-production/ticket/model/RowTable';
import type { Carrier, TicketKind } from '~/services/safe-production/ticket/model/TicketKind';

import { Refusal, refuse, type Call, type Handler } from '../answer';
import { entity, list, micro, page, simple } from '../micro';
import { rest } from '../rest';
import { withStatus } from '../withStatus';
import { equipmentOf, type ClassName } from '../world/equipment';
import { operationTickets } from '../world/flows/operationTickets';
import { workTickets } from '../world/flows/workTickets';
import { orgsUnder } from '../world/organisations';
import { pdfReply } from '../world/pdf';
import type { Tickets } from '../world/tickets/defineTickets';
import { ticketPdf } from '../world/tickets/ticketPdf';
import { deleteRows, moveRow, rowsOf, saveRow, tablesOf } from '../world/tickets/ticketRows';
import { serveKeptFiles } from './ticketFiles';

/**
 * Turns a refusal into an ordinary reply with `result: false`, and passes other errors on. It
 * catches only what is thrown during the call, so handlers given to it should be synchronous.
 */
const orFalse =
  (handler: Handler): Handler =>
  call => {
    try {
      return handler(call);
    } catch (error) {
      if (error instanceof Refusal) return { result: false, message: error.message };
      throw error;
    }
  };

type Lister = (call: Call) => readonly unknown[];

/** A `limit` of -1 asks for all. */
function pageOf(items: readonly unknown[], { number }: Call) {
  // Start 20 with limit 10 gives items 20 to 29. Without either, the first 20 are sent.
  const [start, limit] = [number('start', 0), number('limit', 20)];
  return items.slice(start, limit < 0 ? undefined : start + limit);
}

/** These services count their pages from 0. */
function envelopeOf(items: readonly unknown[], call: Call) {
  // A request without `pageNo` is taken to use `start` and `limit` instead.
  if (call.args.pageNo === undefined) return list(pageOf(items, call));
  const pageNo = call.number('pageNo');
  // `page` counts from 1, so the number goes up by one on the way in, and the caller's own is put
  // back in the reply: page 0 is fetched as 1 and reported as 0.
  const reply = page(items, pageNo + 1, call.number('pageSize'));
  return { ...reply, data: { ...reply.data, pageNo } };
}

interface Serving {
  record: (path: string, handler: Handler) => void;
  /** The handler gives all that there is, of which a page is sent. */
  list: (path: string, handler: Lister, carrier?: Carrier) => void;
  write: (path: string, handler: (call: Call) => object | void) => void;
}

/**
 * Paths in a kind's description start with a slash, which is cut off before they are registered.
 * Only this manner heeds the carrier of a list; the others always use POST.
 */
const enveloped: Serving = {
  record: (path, handler) => micro.post(path.slice(1), call => entity(handler(call))),
  list: (path, handler, carrier) => micro[carrier === 'get' ? 'get' : 'post'](path.slice(1), call => envelopeOf(handler(call), call)),
  write: (path, handler) =>
    micro.post(path.slice(1), call => {
      // The handler's result is dropped here, so the uuid that a step's handler returns doesn't
      // reach the client in this manner.
      handler(call);
      return simple('操作成功');
    }),
};

/** Names a kind's handlers, which give the bare payload, in the manner of its service. */
function servingOf({ manner = 'plain' }: TicketKind): Serving {
  if (manner === 'gateway') {
    const on = (path: string, handler: Handler) => rest.post(path.slice(1), withStatus(handler));
    return { record: on, list: (path, handler) => on(path, call => pageOf(handler(call), call)), write: on };
  }
  if (manner !== 'plain' && manner !== 'lenient') return enveloped;
  const on = (path: string, handler: Handler) => micro.post(path.slice(1), orFalse(handler));
  return {
    record: on,
    list: (path, handler) => on(path, call => ({ results: pageOf(handler(call), call) })),
    // A handler that returns nothing leaves just `result: true`. The spread comes last, so a
    // `result` of the handler's own would win.
    write: (path, handler) => on(path, call => ({ result: true, ...handler(call) })),
  };
}

/** What a card shows: names and times, and the few texts that stand for a ticket's work. */
const isListed = (_: unknown, key: string | number) =>
  /^(uuid|status|task_?no|(fl|kp|yf|sdgzp)Time|planWork\w+|dhgznr|gznr|qxrw|czrw)$|(name|kssj|jssj)$/i.test(String(key));

/**
 * Filters what the user may see by status, unit and start of the period; a filter left empty
 * doesn't limit the list. Only the fields for a card are sent.
 */
function listed({ kind, list: seenBy, told }: Tickets, { user, args }: Call) {
  const statuses = textOf(args.status).split(',').filter(Boolean);
  const units = orgsUnder(textOf(args.org_no)).map(({ orgNo }) => orgNo);
  const [from, to] = [textOf(args[`${kind.period}_kssj`]), textOf(args[`${kind.period}_jssj`])];
  const found = seenBy(user).filter(({ record }) => {
    const start = textOf(record[keyOf(kind, `${kind.period}_kssj`)]);
    if (statuses.length > 0 && !statuses.includes(record.status)) return false;
    // The unit matches when it is the one asked for or lies under it, as far as `orgsUnder` lists
    // it. Times are compared as text, so both sides need the same layout.
    return (!args.org_no || units.includes(textOf(record[keyOf(kind, 'org_no')]))) && start >= from && (!to || start <= to);
  });
  return found.map(({ record }) => pickBy(told(record), isListed));
}

function serveSteps(tickets: Tickets): void {
  const { kind } = tickets;
  const serve = servingOf(kind);
  for (const intent of ['save', 'send'] as const) {
    // Steps that share a path for the same intent are grouped, so each path is registered once.
    // `only` is the first step of the group, and `more` tells whether there are others.
    for (const [path, [only, ...more]] of Object.entries(groupBy(Object.keys(kind.steps), code => pathsOf(kind).write(code, intent)))) {
      serve.write(path, ({ args, texts, user }) => {
        // Where all steps share a path, the body says which one is meant.
        const code = (more.length > 0 ? stepAt(kind, args.status) : only) ?? refuse('未知的流程状态');
        // A form can't tell one picture from a list of one, nor none from no list.
        const attachUrl = args.isSaveAttachment === '1' && { attachUrl: texts('attachUrl').filter(Boolean) };
        // `attachUrl` is taken out of the body and put back only as a list, when
        // `isSaveAttachment` is '1'. Otherwise `attachUrl` here is false, spreading it adds
        // nothing, and the write doesn't mention pictures.
        const record = tickets.write(code, intent, { ...omit(args, ['attachUrl']), ...attachUrl }, user);
        return { uuid: record.uuid, task_no: record[keyOf(kind, 'task_no')] };
      });
    }
  }
  for (const [code, { before }] of Object.entries(kind.steps)) {
    if (!before) continue;
    serve.write(`${kind.path}/${before.method}`, ({ args, text, user }) => {
      // Passes on only the fields named for this step. The status comes from the step, not from
      // the body.
      tickets.save({ ...pick(args, before.fields), uuid: text('uuid'), status: statusOf(kind, code) }, user);
    });
  }
}

function serveTables(tickets: Tickets): void {
  const { kind } = tickets;
  const serve = servingOf(kind);
  // Tables with the same `of` share their list, save and remove paths, so one registration does
  // for them.
  for (const table of uniqBy(tablesOf(kind), ({ of }) => of)) {
    const paths = tablePathsOf(kind, table);
    // Services differ in the name of the field with the ticket's uuid; `baseUuid` goes first if it
    // is filled.
    const ticketOf = ({ args, text }: Call) => textOf(args.baseUuid) || text('base_uuid');
    serve.list(
      paths.list,
      call => {
        // The PV service calls its one filter `type`.
        const { filter } =
          table.groups.find(group =>
            Object.entries(group.filter ?? {}).every(([key, value]) => (call.args[key] ?? call.args.type) === value),
          ) ?? {};
        // The filter is that of the first group whose conditions all hold. A group without a
        // filter matches at once, and if no group matches, none is applied.
        return rowsOf(tickets.get(ticketOf(call), call.user).record, table, filter);
      },
      table.carriers?.list,
    );
    serve.write(paths.save, call => saveRow(tickets, table, ticketOf(call), call.args, call.user));
    // Takes a single `uuid` or, failing that, a comma-separated list in `uuids`.
    serve.write(paths.remove, ({ args, text, user }) => deleteRows(tickets, table, (textOf(args.uuid) || text('uuids')).split(','), user));
  }
  for (const table of tablesOf(kind)) {
    if (!table.batch) continue;
    const { field } = table.batch.input;
    serve.write(table.batch.path, ({ text, user }) => {
      // Each line that isn't empty becomes a row of its own: "A", an empty line and "B" give two
      // rows, saved in that order.
      const lines = text(`batch_${field}`).split('\n').filter(Boolean);
      for (const line of lines) saveRow(tickets, table, text('base_uuid'), { [field]: line }, user);
      return { code: 200 };
    });
  }
  // Tables without a move all have the key undefined, so at most one of them is left, and the next
  // line skips it.
  for (const table of uniqBy(tablesOf(kind), ({ move }) => move?.path)) {
    if (!table.move) continue;
    serve.write(table.move.path, ({ text, user }) => {
      // Anything but the value for up moves the row down by one.
      moveRow(tickets, table, text('baseUuid'), { uuid: text('uuid'), by: text('moveType') === MoveType.up ? -1 : 1 }, user);
      return { code: 200 };
    });
  }
}

export function serveTickets(tickets: Tickets): void {
  const { kind } = tickets;
  const paths = pathsOf(kind);
  const serve = servingOf(kind);
  serve.list(paths.list, call => listed(tickets, call), kind.carriers?.list);
  serve.record(paths.detail, ({ text, number, user }) => {
    // A kind with flags can ask for a blank form: the ticket is then proposed from nothing, and no
    // uuid is read.
    const isNew = kind.flags && number('flag') === kind.flags.blank;
    // The empty `attachUrl` is a default that the ticket's own replaces, so the client finds the
    // field either way.
    return { attachUrl: [], ...tickets.told(isNew ? tickets.propose({}, user) : tickets.get(text('uuid'), user).record) };
  });
  // A refusal with the status 200 would be stored as the file.
  micro.post(paths.pdf.slice(1), ({ args, user }) => {
    // Searches the user's list instead of calling `get`, because the entry there also has the
    // `number` passed on with the PDF.
    const { record, number } =
      tickets.list(user).find(filed => filed.record.uuid === args.uuid) ?? refuse(`${tickets.title}不存在`, 40400, 404);
    return pdfReply(ticketPdf(tickets, record), number);
  });
  serveSteps(tickets);
  serveTables(tickets);
  serveKeptFiles(tickets);
}

/** Answers with a unit's substations, or with its lines. */
export const stationsOf =
  (className: ClassName): Handler =>
  ({ text, user }) => {
    // A unit that isn't the user's own or below it gives an empty list.
    const isSeen = orgsUnder(user.orgNo).some(({ orgNo }) => orgNo === text('orgNo'));
    return (isSeen ? equipmentOf(text('orgNo'), className) : []).map(({ id, name }) => ({ id: String(id), name }));
  };

export default () => {
  Object.values({ ...workTickets, ...operationTickets }).forEach(serveTickets);

  micro.post('aqsc-czp-microservice-business/aqsc/czp/getSubStationList', stationsOf('Substation'));
  micro.post('aqsc-czp-microservice-business/aqsc/czp/querySDLineList', stationsOf('SDLine'));
};
