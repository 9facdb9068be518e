import { formBody } from './formBody';

test.each<[string, object, string]>([
  ['texts are escaped', { 'a b': '1 + 1&线=', empty: '' }, 'a+b=1+%2B+1%26%E7%BA%BF%3D&empty='],
  ['null is a bare name, and an absent value nothing', { a: null, b: undefined, c: 0, d: false }, 'a&c=0&d=false'],
  ['a list repeats its name for each distinct text', { url: ['x', 1, '1', 'x', undefined], none: [], other: 'x' }, 'url=x&url=1&other=x'],
  ['records and lists of records stay out', { node: { id: 1 }, rows: [{ id: 1 }], uuid: 'u' }, 'uuid=u'],
])('%s', (_, fields, text) => {
  expect(formBody(fields)).toBe(text);
});
