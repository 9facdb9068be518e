import type { Row } from '~/core/fields/FormRows';
import type { Pair } from '~/core/workflow/pairs';

import type { RowTable } from './RowTable';
import type { TicketRecord } from './TicketKind';

interface Shown {
  /** For a label that depends on the values, write two rows of one name. */
  shownWhen?: (values: TicketRecord) => unknown;
}

interface Text extends Shown {
  /** The label is long, and has a line of its own. */
  above?: boolean;
}

interface Input extends Text {
  multiline?: boolean;
  numeric?: boolean;
}

/** A row that edits two fields as one value. Their keys follow from the row's name, unless it names its own. */
export interface Paired extends Shown, Pick<Pair<TicketRecord>, 'absent' | 'codeAlone'> {
  keys?: { node?: string; code?: string; name?: string };
}

interface Person extends Paired {
  /** Users unless given. */
  picks?: 'DEPT' | 'ORG';
  /** Also those of units that the user doesn't act for. */
  anyUnit?: boolean;
}

interface People extends Person {
  /** Names can be typed in, too. */
  typed?: boolean;
  /** Between the names; "，" unless given. */
  separator?: string;
}

/** What "1" and "0" are called. They are picked from the dictionary `codes`, or else from these two. */
interface Result extends Paired {
  yes: string;
  no: string;
  codes?: string;
}

export type Site = 'Substation' | 'line';

interface Settings {
  shown: Text;
  input: Input;
  time: Shown;
  phone: Shown & { of: string };
  images: Shown;
  person: Person;
  people: People;
  result: Result;
  unit: Paired;
  station: Paired & { site: Site };
  devices: Paired & { site: Site };
  own: Shown;
}

export type FieldRow = { [Type in keyof Settings]: { type: Type; name: string; label: string } & Settings[Type] }[keyof Settings];

export type TicketRow =
  | FieldRow
  | { type: 'section' | 'caption' | 'statement'; label?: string }
  | { type: 'table'; table: RowTable }
  | { type: 'plain'; name: string; row: Row<TicketRecord> };

const rowOf =
  <Type extends keyof Settings>(type: Type) =>
  <Name extends string>(name: Name, label: string, ...[settings]: object extends Settings[Type] ? [Settings[Type]?] : [Settings[Type]]) =>
    Object.assign({ type, name, label }, settings as Settings[Type]);

/** A field that is only read. */
export const shown = rowOf('shown');
export const input = rowOf('input');
/** Shown to the minute, stored to the second. */
export const time = rowOf('time');
/** It follows the person in the row `of`. */
export const phone = rowOf('phone');
export const images = rowOf('images');
/** `person('qfr', …)` edits `qfr_id` and `qfr_name` as `qfr_node`. */
export const person = rowOf('person');
export const people = rowOf('people');
/** `result('qf_result', …)` edits that field as `qf_result_dict`. */
export const result = rowOf('result');
/** The place of the work is chosen in three rows, each within the one before. */
export const unit = rowOf('unit');
export const station = rowOf('station');
export const devices = rowOf('devices');
/** Drawn by the component that the screen gives under this name. */
export const own = rowOf('own');

/** A row of `FormRows` as it stands. Defaults and rules find it by this name, which is a field's. */
export const plain = <Name extends string>(name: Name, row: Row<TicketRecord>) => ({ type: 'plain', name, row }) as const;
/** Begins a group of rows. */
export const section = (label?: string) => ({ type: 'section', label }) as const;
export const caption = (label: string) => ({ type: 'caption', label }) as const;
/** A fixed text. */
export const statement = (label: string) => ({ type: 'statement', label }) as const;
export const table = (rows: RowTable) => ({ type: 'table', table: rows }) as const;
