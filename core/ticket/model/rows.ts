import type { PickImageOptions } from '~/core/media/pickImage';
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
  /** Stands after it. */
  unit?: string;
}

/** A row that edits two fields as one value. Their keys follow from the row's name, unless it names its own. */
export interface Paired extends Shown, Pick<Pair<TicketRecord>, 'absent'> {
  keys?: { node?: string; code?: string; name?: string };
}

interface Person extends Paired {
  /** Users unless given. */
  picks?: 'DEPT';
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
  /** The form holds the field itself, and shows nothing for any other value. */
  bare?: boolean;
}

/** A `line` transmits; a `feeder` belongs to the distribution network. */
export type Site = 'Substation' | 'line' | 'feeder';

interface Settings {
  shown: Text & { as?: (text: string) => string };
  input: Input;
  /** `settles` names the other end of a period, which stays with this one. */
  time: Shown & { toTheMinute?: boolean; settles?: string };
  phone: Shown & { of: string };
  images: Shown & { audio?: boolean };
  person: Person;
  people: People;
  user: Shown;
  names: Shown & { multiple?: boolean };
  pickOrType: Shown;
  result: Result;
  /** The units are those of the user's dictionary, or `listed` by the standard service. */
  unit: Paired & { listed?: boolean };
  station: Paired & { site: Site };
  devices: Paired & { site: Site };
}

export type FieldRow = { [Type in keyof Settings]: { type: Type; name: string; label: string } & Settings[Type] }[keyof Settings];

/** A field that is typed in between the words of a sentence. */
export interface Gap {
  field: string;
  /** What a screen reader calls it. */
  label: string;
  numeric?: boolean;
}

/** Files that a service keeps for the ticket, by the methods `list`, `upload` and `delete` below `path`. */
export interface KeptFiles {
  path: string;
  /** Sent with each upload. */
  status?: string;
  pick?: PickImageOptions;
}

export type TicketRow =
  | FieldRow
  | { type: 'section' | 'caption' | 'statement'; label?: string }
  | { type: 'table'; table: RowTable }
  | { type: 'sentence'; lines: readonly (readonly (string | Gap)[])[] }
  | { type: 'kept'; files: KeptFiles };

const rowOf =
  <Type extends keyof Settings>(type: Type) =>
  <Name extends string>(name: Name, label: string, ...[settings]: object extends Settings[Type] ? [Settings[Type]?] : [Settings[Type]]) =>
    Object.assign({ type, name, label }, settings as Settings[Type]);

/** A field that is only read. */
export const shown = rowOf('shown');
export const input = rowOf('input');
/** Shown to the minute, and stored to the second unless `toTheMinute`. */
export const time = rowOf('time');
/** It follows the person in the row `of`. */
export const phone = rowOf('phone');
export const images = rowOf('images');
/** `person('qfr', …)` edits `qfr_id` and `qfr_name` as `qfr_node`. */
export const person = rowOf('person');
export const people = rowOf('people');
/** `user('qfrName', …)` edits that field and `qfrId` as they stand, with anybody of the organisation. */
export const user = rowOf('user');
/** Names without ids: typed in, or picked. A pick replaces them, or with `multiple` adds to them. */
export const names = rowOf('names');
/** `pickOrType('gzbry_name', …)`: typing changes that field alone; a pick also `gzbry_node`, which gives `gzbry_id`. */
export const pickOrType = rowOf('pickOrType');
/** `result('qf_result', …)` edits that field as `qf_result_dict`. */
export const result = rowOf('result');
/** The place of the work is chosen in three rows, each within the one before. */
export const unit = rowOf('unit');
export const station = rowOf('station');
export const devices = rowOf('devices');

/** Begins a group of rows. */
export const section = (label?: string) => ({ type: 'section', label }) as const;
export const caption = (label: string) => ({ type: 'caption', label }) as const;
/** A fixed text. */
export const statement = (label: string) => ({ type: 'statement', label }) as const;
export const sentence = (...lines: readonly (readonly (string | Gap)[])[]) => ({ type: 'sentence', lines }) as const;
export const kept = (path: string, more?: Omit<KeptFiles, 'path'>) => ({ type: 'kept', files: { path, ...more } }) as const;
export const table = (rows: RowTable) => ({ type: 'table', table: rows }) as const;
