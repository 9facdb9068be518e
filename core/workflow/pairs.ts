import { omit } from 'es-toolkit';

import { isEmpty } from '~/core/form/isEmpty';

export type Field<Values> = keyof Values & string;

/** What becomes of a pair whose node is empty: it stays as it was loaded, is left out, or is sent as empty texts. */
type Absent = 'keep' | 'omit' | 'empty';

interface PairOptions {
  absent?: Absent;
  /** The node itself is sent too. */
  travels?: boolean;
  /** A name without a code is a value too, as that of a crew that was typed in. */
  nameAlone?: boolean;
  /** Only the code is written back. */
  codeAlone?: boolean;
  /** A code that reads as a no stays what it is, and doesn't become "0". */
  keepsCode?: boolean;
}

/** Two fields of a record that the form edits as one value, its node. */
export interface Pair<Values> extends PairOptions {
  node: Field<Values>;
  code: Field<Values>;
  /** The field with the name, or the names of a yes and a no, which the record doesn't hold. */
  name: Field<Values> | { yes: string; no: string };
  /** What the node calls its code. */
  key: 'id' | 'value' | 'key';
  /** What it calls its name; `name` unless given. */
  nameKey?: 'name' | 'value';
}

type Names<Values> = [node: Field<Values>, code: Field<Values>, name: Pair<Values>['name'], options?: PairOptions];

/** A person, department or device: `{ id, name }`. Without a node the pair stays. */
export function entityPair<Values>(...[node, code, name, options]: NoInfer<Names<Values>>): Pair<Values> {
  return { node, code, name, key: 'id', absent: 'keep', ...options };
}

/** A code of a dictionary, or a yes ("1") or no ("0"): `{ value, name }`. Without a node the pair is left out. */
export function codePair<Values>(...[node, code, name, options]: NoInfer<Names<Values>>): Pair<Values> {
  return { node, code, name, key: 'value', absent: 'omit', ...options };
}

/** The node of a code by its dictionary; none while that is missing or lacks the code. */
export function codeNode(codes: readonly { value: string; name: string }[] | undefined, value: unknown) {
  const code = codes?.find(other => other.value === value);
  return code && { value: code.value, name: code.name };
}

export const isPairEmpty = <Values>({ code, name, nameAlone }: Pair<Values>, record: Values) =>
  isEmpty(record[code]) && (!nameAlone || typeof name === 'object' || isEmpty(record[name]));

function nodeOf<Values>(pair: Pair<Values>, record: Values) {
  if (isPairEmpty(pair, record)) return undefined;
  const { code, name, key, nameKey = 'name', keepsCode } = pair;
  const value = record[code] ?? '';
  if (typeof name === 'object') {
    return String(value) === '1' ? { [key]: '1', name: name.yes } : { [key]: keepsCode ? value : '0', name: name.no };
  }
  return isEmpty(record[name]) ? undefined : { [key]: value, [nameKey]: record[name] };
}

/** The fields of the record that a node stands for. */
export function fieldsOf<Values>({ code, name, key, nameKey = 'name', absent, codeAlone }: Pair<Values>, node: unknown) {
  const write = (value: unknown, text: unknown) => ({ [code]: value, ...(typeof name === 'string' && !codeAlone && { [name]: text }) });
  if (typeof node === 'object' && node !== null) return write(Reflect.get(node, key), Reflect.get(node, nameKey));
  if (absent === 'keep') return {};
  return absent === 'empty' ? write('', '') : write(undefined, undefined);
}

/** A record as the form holds it: all its fields, and a node for each pair of which both halves are there. */
export const formatDetail = <Values extends object>(pairs: readonly Pair<Values>[], record: Values): Values => ({
  ...record,
  ...Object.fromEntries(pairs.map(pair => [pair.node, nodeOf(pair, record)])),
});

/** The values of a form as a record. Fields that the app doesn't know travel back as they came. */
export function parseDetail<Values extends object>(pairs: readonly Pair<Values>[], values: Values): Values {
  const staying = pairs.filter(({ travels }) => !travels).map(({ node }) => node);
  return Object.assign(omit(values, staying), ...pairs.map(pair => fieldsOf(pair, values[pair.node])));
}
