import { range } from 'es-toolkit';

import { UnknownOutcomeError } from '~/core/errors/errors';

import { findInList } from './holds';
import type { Range } from './useShelvedPages';

const records = range(250).map(at => ({ uuid: `${at}` }));
const pageOf = ({ start, limit }: Range) => records.slice(start, start + limit);

test('a written record is found below a page that lacks a row', () =>
  expect(findInList(async range => pageOf(range).slice(1), '240')).resolves.toEqual({ uuid: '240' }));

test.each<[string, (range: Range) => typeof records]>([
  ['does not have it', pageOf],
  ['gives its first page for ever', ({ limit }) => pageOf({ start: 0, limit })],
])('of a list that %s, nobody knows whether it was written', (_, readPage) =>
  expect(findInList(async range => readPage(range), '250')).rejects.toThrow(UnknownOutcomeError),
);
