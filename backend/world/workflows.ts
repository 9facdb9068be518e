import { omit, once, sortBy } from 'es-toolkit';
import { join } from 'node:path';

import { refuse } from '../answer';
import { defaultExports } from '../defaultExports';
import { formatTime } from './clock';
import { demoTable } from './demoTable';
import { leaveMessage } from './mailboxes';
import { findUser, orgsUnder, type User } from './organisations';

/** What the server writes into every record, beside its number. */
export interface Stamp {
  uuid: string;
  status: string;
  statusName: string;
}

/** A record, and what the server knows of it but doesn't send. */
export interface Filed<Fields> {
  record: Fields & Stamp;
  number: string;
  /** The user number of whoever first wrote it. */
  author: string;
  createdAt: number;
  /** When it came to its present step. */
  movedAt: number;
}

/** What a task says of its record in the to-do list. */
export interface TaskText {
  content?: string;
  factoryName?: string;
  address?: string;
  latitude?: number;
  longitude?: number;
}

export interface Step<Fields> {
  name: string;
  /** The user numbers of those whose turn it is. A step that is nobody's is the end. */
  whose?: (record: Fields, filed: Filed<Fields>) => readonly (string | undefined)[];
  /** The status after a send. It may `refuse`, for a field that is missing. */
  next?: (record: Fields) => string;
  /** Emptied whenever a record is sent here: one that comes a second time must not bring the first verdict and its time. */
  anew?: readonly (keyof Fields)[];
  /** Whoever sees the record may stand in for those whose turn it is. */
  open?: boolean;
  /** It is no task, as a draft is none. Whoever gets a record back to it is told all the same. */
  quiet?: boolean;
}

/** A kind of record with steps. */
export interface FlowKind<Fields> {
  /** The flow code, by which the app opens its tasks. */
  code: string;
  /** What messages call such a record. */
  title: string;
  /** Begins its numbers and ids; of its own among the kinds. */
  prefix: string;
  numberField: string;
  /** By status, beginning with that of a new record. */
  steps: Readonly<Record<string, Step<Fields>>>;
  /** The organisation that a record belongs to: its people and those above it see the record. */
  orgOf: (record: Fields) => string | undefined;
  /** The fields that the server works out at each write. */
  derive?: (record: Fields) => Partial<Fields>;
  /** Without it the kind has no part in the to-do list. */
  task?: (record: Fields) => TaskText;
  /** Without it nobody gets a message. */
  messageKind?: string;
  /** Adds the demo's records, the oldest first. */
  seed?: (add: Add<Fields>) => void;
}

export type Add<Fields> = (fields: Fields, filing: Filing) => Filed<Fields>;

interface Filing {
  author: string;
  status?: string;
  createdAt?: number;
  movedAt?: number;
  /** Those whose turn it is have a message from this person; without one, from the author who has handed it on. */
  sender?: User;
}

/** What a client sends: the fields, and which record it takes them for. */
type Written<Fields> = Fields & { uuid?: unknown; status?: unknown };

/** Keeps the records of a kind. A file of `flows/` exports the result, or a list of them, as its default. */
export function defineFlow<Fields extends object>(kind: FlowKind<Fields>) {
  const { code, title, prefix, numberField, steps } = kind;
  const [firstStatus = ''] = Object.keys(steps);
  const idPrefix = `${prefix.toLowerCase()}-`;

  const table = demoTable(
    () => new Map<string, Filed<Fields>>(),
    () => kind.seed?.(add),
  );

  // Their numbers are not given again.
  const removed = demoTable(() => new Set<string>());

  const stamped = (fields: Fields, uuid: string, number: string, status: string): Fields & Stamp => ({
    ...fields,
    ...kind.derive?.(fields),
    uuid,
    [numberField]: number,
    status,
    statusName: steps[status]?.name ?? status,
  });

  function draft(fields: Fields, { author, status = firstStatus, createdAt = Date.now(), movedAt = createdAt }: Filing): Filed<Fields> {
    const count = String(table().size + removed().size + 1).padStart(3, '0');
    const number = `${prefix}${formatTime(createdAt, 'YYYYMMDD')}${count}`;
    return { record: stamped(fields, idPrefix + count, number, status), number, author, createdAt, movedAt };
  }

  function keep(filed: Filed<Fields>) {
    table().set(filed.record.uuid, filed);
    return filed;
  }

  /** Files a record at any step, without a check. */
  function add(fields: Fields, filing: Filing) {
    const filed = keep(draft(fields, filing));
    const comesFromAuthor = !steps[filed.record.status]?.quiet && !handlersOf(filed).includes(filed.author);
    const sender = filing.sender ?? (comesFromAuthor ? findUser(filed.author) : undefined);
    if (sender) tell(filed, sender);
    return filed;
  }

  const handlersOf = (filed: Filed<Fields>) =>
    (steps[filed.record.status]?.whose?.(filed.record, filed) ?? []).flatMap(numbers => numbers?.split(',') ?? []).filter(Boolean);
  const mayAct = (filed: Filed<Fields>, { userNo }: User) => handlersOf(filed).includes(userNo);

  function seenBy(user: User) {
    const under = new Set<string | undefined>(orgsUnder(user.orgNo).map(({ orgNo }) => orgNo));
    return (filed: Filed<Fields>) => under.has(kind.orgOf(filed.record)) || filed.author === user.userNo || mayAct(filed, user);
  }

  /** Refuses an id that names nothing the user may see. */
  function get(uuid: string, user: User) {
    const filed = table().get(uuid);
    return filed && seenBy(user)(filed) ? filed : refuse(`${title}不存在`);
  }

  /** The record with what was sent laid over it, not yet kept: a write that is refused changes nothing. */
  function edited({ uuid, status, ...sent }: Written<Fields>, user: User): Filed<Fields> {
    const fields = omit(sent as Record<string, unknown>, ['submit', '_submit']) as Fields;
    if (!uuid) return draft(fields, { author: user.userNo });
    const filed = get(String(uuid), user);
    const { record, number } = filed;
    if (!steps[record.status]?.whose) refuse(`该${title}已结束，不能修改`);
    if (status && status !== record.status) refuse(`该${title}已不在此环节，请重新打开`);
    if (!steps[record.status]?.open && !mayAct(filed, user)) refuse('您不是当前环节的处理人');
    return { ...filed, record: stamped({ ...record, ...fields }, record.uuid, number, record.status) };
  }

  function tell(filed: Filed<Fields>, sender: User) {
    const { record, number, movedAt } = filed;
    if (!kind.messageKind) return;
    const about = kind.task?.(record).content;
    const text = `${sender.userName}发来${title} ${number}${about ? `（${about}）` : ''}，当前环节：${record.statusName}，请及时处理。`;
    for (const userNo of new Set(handlersOf(filed))) if (findUser(userNo)) leaveMessage(userNo, kind.messageKind, text, movedAt);
  }

  return {
    code,
    add,
    /** The demo's records leave their messages when they are made, which is on first use. */
    deliver: () => void (kind.messageKind && table()),
    get,
    /** What the user may see, the newest first. */
    list: (user: User) => [...table().values()].filter(seenBy(user)).reverse(),

    /** What a new record would be if it were saved now. It has no id, and nothing is kept. */
    propose: (fields: Fields, { userNo }: User) => ({ ...draft(fields, { author: userNo }).record, uuid: '' }),

    /** Without a `uuid` it makes a new record. Refused: a finished record, a step that it has left, somebody else's step. */
    save: (sent: Written<Fields>, user: User) => keep(edited(sent, user)).record,

    /** Saves, moves the record on, and tells those whose turn it is then. */
    send(sent: Written<Fields>, user: User) {
      const filed = edited(sent, user);
      const { record, number } = filed;
      const status = steps[record.status]?.next?.(record) ?? refuse('当前环节不能发送');
      const fields = omit(record, steps[status]?.anew ?? []) as Fields;
      const moved = keep({ ...filed, record: stamped(fields, record.uuid, number, status), movedAt: Date.now() });
      tell(moved, user);
      return moved.record;
    },

    /** Changes fields outside the steps, as a rating or a check-in does. Whoever calls it has checked the right to. */
    amend(filed: Filed<Fields>, changes: Partial<Fields>) {
      return keep({ ...filed, record: { ...filed.record, ...changes } }).record;
    },

    /** Whoever calls it has checked the right to. */
    remove({ record }: Filed<Fields>) {
      table().delete(record.uuid);
      removed().add(record.uuid);
    },

    /** Nothing for the id of another kind. */
    mayActOn(uuid: string, user: User) {
      const filed = uuid.startsWith(idPrefix) ? table().get(uuid) : undefined;
      return filed && mayAct(filed, user);
    },

    tasksOf(user: User) {
      const { task } = kind;
      if (!task) return [];
      return [...table().values()]
        .filter(filed => !steps[filed.record.status]?.quiet && mayAct(filed, user))
        .map(({ record, number, movedAt }) => ({
          taskId: `${record.uuid}-${record.status}`,
          businessKey: record.uuid,
          module: code,
          taskNo: number,
          statusName: record.statusName,
          movedAt,
          ...task(record),
        }));
    },
  };
}

export type Flow<Fields extends object> = ReturnType<typeof defineFlow<Fields>>;

const flows = once(() => defaultExports<Pick<Flow<object>, 'code' | 'deliver' | 'mayActOn' | 'tasksOf'>>(join(__dirname, 'flows')));

export const deliverMessages = () => flows().forEach(flow => flow.deliver());

/** The steps that wait for the user, the latest to come first. */
export const tasksOf = (user: User, flowCodes: readonly string[]) =>
  sortBy(
    flows().flatMap(flow => (flowCodes.includes(flow.code) ? flow.tasksOf(user) : [])),
    [({ movedAt }) => -movedAt],
  );

/** Whether it is the user's turn, with a record of whatever kind. Nothing when there is no such record. */
export const mayActOn = (uuid: string, user: User) =>
  flows()
    .map(flow => flow.mayActOn(uuid, user))
    .find(answer => answer !== undefined);
