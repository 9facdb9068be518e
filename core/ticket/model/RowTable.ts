import { textOf } from './names';
import type { Carrier, Manner, TicketForm, TicketRecord } from './TicketKind';

/** Stands in a column for the row's place in the list, counted from 1. */
export const POSITION = '#';

/** How a move's direction travels. */
export const MoveType = { up: '10', down: '20' } as const;

/** A `box` shows "1" as a tick, `yesNo` as "是" and "0" as "否"; `arrows` move their row. Boxes without a caption stand under a ticked one. */
export type Column = readonly [caption: string, field: string, share: number | { width: number }, looks?: 'box' | 'yesNo' | 'arrows'];

export interface DialogInput {
  label: string;
  field: string;
  /** Shown in red while it is empty. */
  hint?: string;
  placeholder?: string;
  multiline?: boolean;
  readOnly?: boolean;
}

export interface RowGroup {
  title?: string;
  /** Asked for with the list; a new row starts with it. Groups with the same filter share one request. */
  filter?: Readonly<Record<string, string>>;
  /** Which rows of the reply it shows. */
  holds?: (row: TicketRecord) => unknown;
  columns: readonly Column[];
  /** Stands for a note without text. */
  blank?: (position: number) => string;
  /** Of the dialog. */
  inputs?: readonly DialogInput[];
}

export interface Question {
  title: string;
  message: string;
  yes: string;
  style?: 'destructive';
}

/** Whether the box of a field is ticked. Services send its "1" as a number, too. */
export const isTicked = (row: TicketRecord, field: string) => textOf(row[field]) === '1';

const boxesIn = ({ columns }: RowGroup, rows: readonly TicketRecord[]) =>
  rows.flatMap(row => columns.flatMap(([, field, , looks]) => (looks === 'box' ? isTicked(row, field) : [])));

/** Whether one of these rows has a box of the group that is ticked. */
export const hasTick = (group: RowGroup, rows: readonly TicketRecord[]) => boxesIn(group, rows).includes(true);
/** Or one that is not. */
export const hasOpenBox = (group: RowGroup, rows: readonly TicketRecord[]) => boxesIn(group, rows).includes(false);

/** Rows that belong to a ticket but live on the server: each change is written at once, apart from the ticket's own. */
export interface RowTable {
  /** Names its methods: "Gzrw" in `queryAqscXlyzgzpGzrwData`, `saveAqscXlyzgzpGzrw` and `deleteAqscXlyzgzpGzrw`. */
  of: string;
  /** Its rows come with `orderNo` and `baseUuid`, however their bodies are spelled. */
  keys?: 'camel';
  /** The whole paths of those that are named otherwise. */
  paths?: { list?: string; save?: string; remove?: string };
  carriers?: { list?: Carrier; save?: Carrier; remove?: Carrier };
  /** Of its writes, where that is not the kind's. */
  manner?: Manner;
  /** What asks for a hundred rows; `base_uuid`, the filter, `start` and `limit` unless given. */
  asks?: (page: { ticket: string; filter: RowGroup['filter']; start: number; limit: number; pageNo: number }) => object;
  /** Past the first hundred. */
  loadsOn?: boolean;
  /** A reply without its list is a failure, not an empty table. */
  needsList?: boolean;
  /** The rows are not shown after a failed reload, since a write would put old values back. */
  mustBeFresh?: boolean;

  groups: readonly RowGroup[];
  /** In place of small cells: as texts with their own buttons, or as a table of the kit, which is only read. */
  looks?: 'notes' | 'grid';
  /** Said under the captions of a group without rows. */
  empty?: string;
  /** "重试" stands below that, as it does after a failure. */
  retriesEmpty?: boolean;
  /** "新增" is not just off for somebody who may only read. */
  hidesAdd?: boolean;

  /** Rows are added and changed in a dialog. */
  dialog?: {
    /** The first empty one of these fields stops the save. */
    rules?: readonly (readonly [field: string, message: string])[];
    body: (row: TicketRecord, ticket: string) => object;
    /** The row that "新增" writes into, in place of a new one. */
    vacant?: (row: TicketRecord) => boolean;
  };
  /** Or on a screen of their own, which `createRowEditor` makes. */
  editor?: TicketForm & {
    route: string;
    title: string;
    /** What a new row is sent with; an empty `uuid` unless given. */
    blankId?: object;
  };
  /** The body that saves a row, one of whose boxes has been flipped. */
  tick?: (row: TicketRecord, ticket: string, loaded: TicketRecord) => object;
  /** "批量新增": several rows from one text. Like a move, it succeeds by `code` 200. */
  batch?: { path: string; input: DialogInput; body: (row: TicketRecord, ticket: string) => object };
  move?: { path: string; body: (row: TicketRecord, direction: 'up' | 'down') => object };
  remove?: {
    question: (row: TicketRecord, position: number) => Question;
    /** `uuids` unless given. */
    key?: string;
    /** A failure reads "删除失败", whatever its reason. */
    wordless?: boolean;
    /** What is saved instead, of a row that holds more than this table shows. */
    rest?: (row: TicketRecord) => object | undefined;
  };
}
