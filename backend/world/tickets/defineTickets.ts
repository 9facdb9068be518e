import { difference, pick, snakeCase } from 'es-toolkit';

import { formOfSteps, pairOf, rowsAt, stemOf } from '~/core/ticket/model/formOf';
import { ARCHIVED, DRAFT, keyOf, statusOf, stepAt, textOf } from '~/core/ticket/model/names';
import { hasOpenBox } from '~/core/ticket/model/RowTable';
import type { TicketKind, TicketRecord } from '~/core/ticket/model/TicketKind';
import { formatDetail } from '~/core/workflow/pairs';
import { checkRules } from '~/core/workflow/rules';

import { refuse } from '../../answer';
import type { User } from '../organisations';
import { placeOf } from '../places';
import { defineFlow, type Step } from '../workflows';
import { seedTickets, type Demo } from './seedTickets';
import { rowsOf } from './ticketRows';

export interface TicketFields {
  /** The rows of its tables, by what their methods call them. */
  tables?: Readonly<Record<string, readonly TicketRecord[]>>;
  [field: string]: unknown;
}

/** What the server adds to a kind. */
export interface TicketFlow {
  kind: TicketKind;
  /** The flow code, by which the app opens its tasks. */
  code: string;
  /** On its PDF and in messages. */
  title: string;
  prefix: string;
  messageKind?: string;
  /** By step, the people whose turn it is: "tjqfr" for `tjqfr_id`. A draft is its author's. */
  whose: Readonly<Record<string, readonly string[]>>;
  /** Steps that no send leads to; a ticket is there only where the server has put it. */
  skips?: readonly string[];
  /** The fields that say in a task what it is about. */
  about: readonly string[];
  /** Fields that its replies work out of a ticket, and of the user numbers of those whose turn it is. */
  tells?: (record: TicketFields, handlers: readonly string[]) => TicketFields;
  demo: Demo;
}

/** Keeps the tickets of a kind, and moves them through its steps. */
export function defineTickets(given: TicketFlow) {
  const { kind, whose, about } = given;
  const codes = Object.keys(kind.steps);
  const fieldOf = (record: TicketFields, snakeKey: string) => textOf(record[keyOf(kind, snakeKey)]);

  /** A client sends the whole ticket back, but a step may change only what its own rows edit. */
  function fieldsAt(code: string, counts = (_row: string) => true) {
    const step = kind.steps[code];
    return (step ? rowsAt(kind, code, step) : []).flatMap(row => {
      if (row.type === 'sentence')
        return row.lines.flat().flatMap(part => (typeof part === 'object' && counts(part.field) ? part.field : []));
      if (!('name' in row) || row.type === 'shown' || !counts(row.name)) return [];
      if (row.type === 'user') return [row.name, keyOf(kind, `${stemOf(row.name)}_id`)];
      const pair = pairOf(kind, row);
      if (!pair) return [row.name];
      return typeof pair.name === 'string' ? [pair.code, pair.name] : [pair.code];
    });
  }

  /** A step's verdict, and who gave it when: a ticket that comes a second time is signed anew. */
  const signatureAt = (code: string) =>
    difference(
      fieldsAt(code, row => row === keyOf(kind, `${code}_result`) || row in (kind.steps[code]?.fill ?? {})),
      codes.flatMap(other => (other === code ? [] : fieldsAt(other))),
    );

  const isOnRoad = (code: string) => !given.skips?.includes(code);
  /** A "no" sends a ticket back, but at its last step it is only recorded. */
  function after(code: string, at: number, record: TicketFields) {
    const next = codes.slice(at + 1).find(isOnRoad);
    if (!next) return ARCHIVED;
    return fieldOf(record, `${code}_result`) === '0' ? (codes.slice(0, at).findLast(isOnRoad) ?? DRAFT) : next;
  }

  const stepOf = (code: string, at: number): Step<TicketFields> => ({
    name: kind.steps[code]?.title ?? code,
    quiet: code === DRAFT,
    anew: code === DRAFT ? [] : signatureAt(code),
    whose: (record, { author }) => whose[code]?.map(person => fieldOf(record, `${person}_id`)) ?? [author],
    next: record => statusOf(kind, after(code, at, record)),
  });

  const flow = defineFlow<TicketFields>({
    ...pick(given, ['code', 'title', 'prefix', 'messageKind']),
    numberField: keyOf(kind, 'task_no'),
    steps: Object.fromEntries([
      ...codes.map((code, at) => [statusOf(kind, code), stepOf(code, at)]),
      [statusOf(kind, ARCHIVED), { name: '归档' }],
      // A draft that was made elsewhere is taken up there again.
      ...(codes.includes(DRAFT) ? [] : [[statusOf(kind, DRAFT), { name: given.demo.hasDraft ? '拟票' : '已退回' }]]),
    ]),
    orgOf: record => fieldOf(record, 'org_no'),
    task: record => ({
      content: about.map(field => fieldOf(record, field)).join(' '),
      factoryName: fieldOf(record, 'org_name'),
      ...placeOf(fieldOf(record, 'org_no')),
    }),
    seed: add => seedTickets(given, add),
  });

  /** Saves a ticket at a step, or sends it on. Only a draft's first save needs no `uuid`. */
  function write(code: string, intent: 'save' | 'send', sent: TicketRecord, user: User) {
    const { uuid } = sent;
    if (!uuid && (code !== DRAFT || (intent === 'send' && !kind.steps[code]?.needsNoSave))) refuse('缺少参数 uuid');
    const status = statusOf(kind, code);
    // Some services take their bodies in snake case, however they spell their records.
    const spelled = fieldsAt(code).map(field => [field, field in sent ? field : snakeCase(field)] as const);
    const fields = Object.fromEntries(spelled.flatMap(([field, key]) => (key in sent ? [[field, sent[key]]] : [])));
    const { pairs, rules } = formOfSteps(kind, [code]);
    const whole = { ...(uuid && flow.get(uuid, user).record), ...fields };
    const [missing] = Object.values(checkRules(rules, formatDetail(pairs, whole), { step: status, intent }));
    const { ticked } = kind.steps[code] ?? {};
    if (ticked && (ticked.on ?? intent) === intent) {
      const { table, message } = ticked;
      if (table.groups.some(group => hasOpenBox(group, rowsOf(whole, table, group.filter)))) refuse(message);
    }
    return missing ? refuse(missing) : flow[intent]({ ...fields, uuid, status }, user);
  }

  /** A ticket whose rows the user may change. */
  function inHandOf(uuid: string, user: User) {
    const filed = flow.get(uuid, user);
    return flow.mayActOn(uuid, user) ? filed : refuse('您不是当前环节的处理人');
  }

  /** A ticket as replies give it. */
  function told({ tables: _, statusName, ...record }: TicketFields): TicketFields {
    const handlers = whose[stepAt(kind, record.status) ?? '']?.map(person => fieldOf(record, `${person}_id`));
    return { ...record, [keyOf(kind, 'status_name')]: statusName, ...given.tells?.(record, handlers ?? []) };
  }

  return { ...flow, ...pick(given, ['kind', 'title', 'messageKind']), told, isOnRoad, write, inHandOf };
}

export type Tickets = ReturnType<typeof defineTickets>;
