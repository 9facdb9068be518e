import { omit, pick, pickBy, uniqBy } from 'es-toolkit';

import { keyOf, pathsOf, statusOf, tablePathsOf, textOf } from '~/services/safe-production/ticket/model/names';
import { MoveType } from '~/services/safe-production/ticket/model/RowTable';
import type { TicketKind } from '~/services/safe-production/ticket/model/TicketKind';

import { Refusal, refuse, type Call, type Handler } from '../answer';
import { micro } from '../micro';
import { rest } from '../rest';
import { withStatus } from '../withStatus';
import { equipmentOf } from '../world/equipment';
import { operationTickets } from '../world/flows/operationTickets';
import { workTickets } from '../world/flows/workTickets';
import { orgsUnder } from '../world/organisations';
import { pdfReply } from '../world/pdf';
import type { TicketFields, Tickets } from '../world/tickets/defineTickets';
import { ticketPdf } from '../world/tickets/ticketPdf';
import { deleteRows, moveRow, rowsOf, saveRow, tablesOf } from '../world/tickets/ticketRows';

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

/** Names a kind's handlers, which give the bare payload, in the manner of its service. */
function servingOf({ manner }: TicketKind) {
  if (manner === 'gateway') {
    const on = (path: string, handler: Handler) => rest.post(path.slice(1), withStatus(handler));
    return { record: on, list: on, write: on };
  }
  const on = (path: string, handler: Handler) => micro.post(path.slice(1), orFalse(handler));
  return {
    record: on,
    list: (path: string, handler: Handler) => on(path, call => ({ results: handler(call) })),
    write: (path: string, handler: (call: Call) => object | void) => on(path, call => ({ result: true, ...handler(call) })),
  };
}

const pageOf = <Item>(items: readonly Item[], { number }: Call) =>
  items.slice(number('start', 0), number('start', 0) + number('limit', 20));

const asSent = (kind: TicketKind, record: TicketFields) => ({
  ...omit(record, ['tables', 'statusName']),
  [keyOf(kind, 'status_name')]: record.statusName,
});

/** What a card shows: names and times, and the few texts that stand for a ticket's work. */
const isListed = (_: unknown, key: string | number) =>
  /^(uuid|status|task_?no|flTime|dhgznr|gznr|qxrw|czrw)$|(name|kssj|jssj)$/i.test(String(key));

function listed({ kind, list }: Tickets, call: Call) {
  const { user, args } = call;
  const statuses = textOf(args.status).split(',').filter(Boolean);
  const units = orgsUnder(textOf(args.org_no)).map(({ orgNo }) => orgNo);
  const [from, to] = [textOf(args[`${kind.period}_kssj`]), textOf(args[`${kind.period}_jssj`])];
  const found = list(user).filter(({ record }) => {
    const start = textOf(record[keyOf(kind, `${kind.period}_kssj`)]);
    if (statuses.length > 0 && !statuses.includes(record.status)) return false;
    return (!args.org_no || units.includes(textOf(record[keyOf(kind, 'org_no')]))) && start >= from && (!to || start <= to);
  });
  return pageOf(found, call).map(({ record }) => pickBy(asSent(kind, record), isListed));
}

function serveSteps(tickets: Tickets): void {
  const { kind } = tickets;
  const serve = servingOf(kind);
  for (const [code, { before }] of Object.entries(kind.steps)) {
    for (const intent of ['save', 'send'] as const) {
      serve.write(pathsOf(kind).write(code, intent), ({ args, texts, user }) => {
        // A form can't tell one picture from a list of one, nor none from no list.
        const attachUrl = args.isSaveAttachment === '1' && { attachUrl: texts('attachUrl').filter(Boolean) };
        const record = tickets.write(code, intent, { ...omit(args, ['attachUrl']), ...attachUrl }, user);
        return { uuid: record.uuid, task_no: record[keyOf(kind, 'task_no')] };
      });
    }
    if (!before) continue;
    serve.write(`${kind.path}/${before.method}`, ({ args, text, user }) => {
      tickets.save({ ...pick(args, before.fields), uuid: text('uuid'), status: statusOf(kind, code) }, user);
    });
  }
}

function serveTables(tickets: Tickets): void {
  const { kind } = tickets;
  const serve = servingOf(kind);
  for (const table of uniqBy(tablesOf(kind), ({ of }) => of)) {
    const paths = tablePathsOf(kind, table);
    serve.list(paths.list, call => {
      const { filter } =
        table.groups.find(group => Object.entries(group.filter ?? {}).every(([key, value]) => call.args[key] === value)) ?? {};
      return pageOf(rowsOf(tickets.get(call.text('base_uuid'), call.user).record, table, filter), call);
    });
    serve.write(paths.save, ({ args, text, user }) => saveRow(tickets, table, text('base_uuid'), args, user));
    serve.write(paths.remove, ({ text, user }) => deleteRows(tickets, table, text('uuids').split(','), user));
  }
  for (const table of uniqBy(tablesOf(kind), ({ move }) => move?.path)) {
    if (!table.move) continue;
    serve.write(table.move.path, ({ text, user }) => {
      moveRow(tickets, table, text('baseUuid'), { uuid: text('uuid'), by: text('moveType') === MoveType.up ? -1 : 1 }, user);
      return { code: 200 };
    });
  }
}

export function serveTickets(tickets: Tickets): void {
  const { kind } = tickets;
  const paths = pathsOf(kind);
  const serve = servingOf(kind);
  serve.list(paths.list, call => listed(tickets, call));
  serve.record(paths.detail, ({ text, user }) => ({ attachUrl: [], ...asSent(kind, tickets.get(text('uuid'), user).record) }));
  // A refusal with the status 200 would be stored as the file.
  micro.post(paths.pdf.slice(1), ({ args, user }) => {
    const { record, number } =
      tickets.list(user).find(filed => filed.record.uuid === args.uuid) ?? refuse(`${tickets.title}不存在`, 40400, 404);
    return pdfReply(ticketPdf(tickets, record), number);
  });
  serveSteps(tickets);
  serveTables(tickets);
}

export default () => {
  Object.values({ ...workTickets, ...operationTickets }).forEach(serveTickets);

  for (const [method, className] of [
    ['getSubStationList', 'Substation'],
    ['querySDLineList', 'SDLine'],
  ] as const) {
    micro.post(`aqsc-czp-microservice-business/aqsc/czp/${method}`, ({ text, user }) => {
      const isSeen = orgsUnder(user.orgNo).some(({ orgNo }) => orgNo === text('orgNo'));
      return (isSeen ? equipmentOf(text('orgNo'), className) : []).map(({ id, name }) => ({ id: String(id), name }));
    });
  }
};
