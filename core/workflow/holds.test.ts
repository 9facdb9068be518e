import { range } from 'es-toolkit';

import { UnknownOutcomeError } from '~/core/errors/errors';

import { findHeld } from './holds';
import type { Range } from './useShelvedPages';

const records = range(250).map(at => ({ uuid: `${at}` }));
const pageOf = ({ start, limit }: Range) => records.slice(start, start + limit);

test('a written record is found below a page that lacks a row', () =>
  expect(findHeld(async range => pageOf(range).slice(1), { uuid: '240' }, { record: {} })).resolves.toEqual({ uuid: '240' }));

test.each<[string, (range: Range) => typeof records]>([
  ['does not have it', pageOf],
  ['gives its first page for ever', ({ limit }) => pageOf({ start: 0, limit })],
])('of a list that %s, nobody knows whether it was written', (_, readPage) =>
  expect(findHeld(async range => readPage(range), { uuid: '250' }, { record: {} })).rejects.toThrow(UnknownOutcomeError),
);
