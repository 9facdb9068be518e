import { countBy, pickBy } from 'es-toolkit';

import { isRecord } from '~/core/tools/isRecord';
import { holds } from '~/core/workflow/holds';

export type Fields = Record<string, unknown>;

export const idOf = ({ uuid, meterid, dcuid, ID }: Fields) => String(uuid ?? meterid ?? dcuid ?? ID ?? '');

export function recordsIn(value: unknown): Fields[] {
  const within = typeof value === 'object' && value ? Object.values(value).flatMap(recordsIn) : [];
  return isRecord(value) && idOf(value) ? [value, ...within] : within;
}

/** An id and its name have one stem. Half a pair may mean nothing, and some kinds leave it out on purpose. */
const stemOf = (name: string) => name.replace(/_?(id|no|name)$/i, '');

/** Adds fields, and makes numbers of digits and null of every second text that stands alone. What decides about the screen stays. */
function makeUntidy(record: Fields) {
  const texts = Object.keys(record).filter(name => typeof record[name] === 'string' && !/^uuid$|status|type/i.test(name));
  const stems = countBy(Object.keys(record), stemOf);
  const alone = texts.filter(name => stemOf(name) === name && stems[name] === 1);
  for (const name of texts) if (/^[1-9]\d{0,8}$/.test(String(record[name]))) record[name] = Number(record[name]);
  for (const [at, name] of alone.entries()) if (at % 2) record[name] = null;
  Object.assign(record, { unknownText: '未知', unknownNumber: 7, unknownNull: null });
}

/** From now on all replies hold such records. Gives them as they came last, by their ids. */
export function meetUntidyRecords() {
  const came = new Map<string, Fields>();
  const answered = fetch;
  globalThis.fetch = async (url, init) => {
    const reply = await answered(url, init);
    const text = await reply.clone().text();
    if (!/^[[{]/.test(text)) return reply;
    const body: unknown = JSON.parse(text);
    for (const record of recordsIn(body)) {
      makeUntidy(record);
      came.set(idOf(record), { ...record });
    }
    return new Response(JSON.stringify(body), reply);
  };
  return came;
}

/** What a call has sent as JSON, as a form or in its address. */
export function sentIn(line: string): unknown {
  const [path = '', ...words] = line.split(' ');
  const text = words.join(' ');
  if (text.startsWith('{')) return JSON.parse(text);
  const form = new URLSearchParams(text.includes('=') ? text : path.split('?')[1]);
  const all = [...new Set(form.keys())].map(name => [name, form.getAll(name)] as const);
  return Object.fromEntries(all.map(([name, values]) => [name, values.length > 1 ? values : values[0]]));
}

/** In a form a list of one is a text, and in a JSON text the order means nothing. */
const readable = (value: unknown, isList?: boolean): unknown =>
  typeof value !== 'string' ? value : isList ? [value] : /^[[{]/.test(value) ? JSON.parse(value) : value;

/** What of a record has not gone back. A number may have become its text, and the form may have filled what was null. */
export const lostOf = (came: Fields, sent: Fields) =>
  pickBy(came, (value, name) => value !== null && !holds(readable(sent[name], Array.isArray(value)), readable(value)));
