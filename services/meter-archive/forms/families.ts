import { z } from 'zod';

import { endpoint, type Endpoint } from '~/core/api/endpoint';
import { givenListIn, Id } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { text } from '~/core/workflow/fieldSchemas';

import { scanAndFile } from '../endpoints';
import { shouldShowDcu, type Code } from './nodes';

/** An entry of a list, as the server has it and as the form holds it. */
export type Entry = Record<string, unknown>;

export interface Asking {
  orgNo?: Id;
  roomKey?: Id;
  buroNo?: string;
}

/** A list to pick from, which follows the form's other values. */
export interface Family {
  node: string;
  list: Endpoint<object, Entry[]>;
  /** Nothing is asked for while an input is missing. */
  bodyOf: (asking: Asking) => object | undefined;
  /** What an entry calls its id and its text. */
  entry: readonly [id: string, text: string];
  /** The flat copies of these two that a monitor writes. */
  fields: readonly [id: string, text: string];
  /** The value whose change, beside that of the list, makes the monitor choose anew. */
  watches: string;
  /** What the value is to be; the current one to leave it alone. */
  choose: (list: Entry[] | undefined, current: Entry | undefined, type?: Code) => Entry | undefined;
}

const listBy = (method: string, field: string, entry: z.ZodType<Entry>) =>
  endpoint({ ...scanAndFile(method), take: plain(givenListIn(field, entry)) });

const Named = z.looseObject({ id: Id, name: text });
const conditions = listBy('conditions', 'result', Named);

const keptOrFirst =
  (id: string): Family['choose'] =>
  (list, current) =>
    current && list?.some(entry => entry[id] === current[id]) ? current : list?.[0];

/** That of the meters that are read without a DCU. */
const DIRECT_CHANNEL = '3076405';

export const families = {
  room: {
    node: 'pdsNode',
    list: listBy('queryPds', 'pds', z.looseObject({ key: Id, value: text })),
    bodyOf: ({ orgNo }) => (orgNo === undefined ? undefined : { subburo: orgNo }),
    entry: ['key', 'value'],
    fields: ['pds', 'pdsName'],
    watches: 'pdsNode',
    choose: keptOrFirst('key'),
  },
  cabinet: {
    node: 'pgNode',
    list: listBy('queryScreen', 'result', Named),
    bodyOf: ({ roomKey }) => (roomKey === undefined ? undefined : { pds: roomKey }),
    entry: ['id', 'name'],
    fields: ['pgId', 'pgName'],
    watches: 'pgNode',
    choose: keptOrFirst('id'),
  },
  channel: {
    node: 'tdNode',
    list: conditions,
    bodyOf: ({ buroNo }) => (buroNo === undefined ? undefined : { type: 'CHANNEL', buro: buroNo }),
    entry: ['id', 'name'],
    fields: ['td', 'tdName'],
    watches: 'metermodelNode',
    choose: (list, current, type) =>
      list?.find(({ id }) => (String(id) !== DIRECT_CHANNEL) === shouldShowDcu(type)) ?? list?.[0] ?? current,
  },
  dcu: {
    node: 'dcuNode',
    list: conditions,
    bodyOf: ({ buroNo, orgNo }) =>
      buroNo === undefined || orgNo === undefined ? undefined : { type: 'DCU', buro: buroNo, subburo: orgNo },
    entry: ['id', 'name'],
    fields: ['dcuid', 'dcuname'],
    watches: 'dcuNode',
    choose: keptOrFirst('id'),
  },
} satisfies Record<string, Family>;
