import { z } from 'zod';

import { ApiDataSchemeError, CustomApiError, MicroApiError } from '~/core/errors/errors';
import { getUserAccessibleErrorMessage } from '~/core/errors/userAccessible';

import { listOf } from './replyParts';
import { withRowCount } from './rowCount';
import { accepted, assertDataStatus, entity, list, page, plain, result, simple, status, usableList, usablePage } from './takes';

const anything = z.unknown();
const Row = z.object({ n: z.coerce.number() });
const wrap = (data: object, code = 200) => ({ code, type: 'any', data: { message: '好', ...data } });
const numbers = { pageNo: 1, pageSize: 50, recordCount: 1, totalCount: 1, totalPage: 1 };

test.each<[take: (reply: unknown) => unknown, reply: unknown, payload: unknown]>([
  [plain(Row), { n: '1', more: 2 }, { n: 1 }],
  [entity(Row), wrap({ entity: { n: '1' } }), { n: 1 }],
  [entity(z.boolean()), wrap({ entity: false }), false],
  [entity(Row.nullable()), wrap({ entity: null }), null],
  [list(Row), wrap({ list: [{ n: '1' }] }), [{ n: 1 }]],
  [list(Row), wrap({ list: null }), []],
  [page(Row), wrap({ list: [{ n: '1' }], ...numbers }), { list: [{ n: 1 }], ...numbers }],
  [page(Row), wrap({ list: null, ...numbers, totalPage: '1' }), { list: [], ...numbers }],
  [usableList(Row), wrap({ list: [{ n: '1' }, null] }), withRowCount([{ n: 1 }], 2)],
  [usablePage(Row), wrap({ list: [null, { n: '1' }], ...numbers }), { list: withRowCount([{ n: 1 }], 2), ...numbers }],
  [result(0, listOf(Row)), { status: 0, result: [{ n: '1' }, null, { n: 'one' }, { n: 2 }] }, withRowCount([{ n: 1 }, { n: 2 }], 4)],
  [simple(), wrap({}), '好'],
  [assertDataStatus(0), { status: '0' }, { status: '0' }],
  [status(0, Row), { status: 0, n: 1 }, { n: 1 }],
  [result('1', Row), { status: '1', result: { n: 1 } }, { n: 1 }],
  [accepted(anything), { result: 'uuid' }, { result: 'uuid' }],
])('%p takes %j', (take, reply, payload) => {
  expect(take(reply)).toEqual(payload);
});

test.each<[take: (reply: unknown) => unknown, reply: unknown, type: new (...args: never[]) => Error, message: string | RegExp]>([
  [plain(Row), '<html>', ApiDataSchemeError, 'Invalid input'],
  [entity(Row), wrap({}), ApiDataSchemeError, 'Invalid input'],
  [entity(Row), null, ApiDataSchemeError, 'Invalid input'],
  [list(Row), wrap({ list: [{ n: 1 }, {}] }), ApiDataSchemeError, 'Invalid input'],
  [usableList(Row), wrap({ list: 'none' }), ApiDataSchemeError, 'Invalid input'],
  [page(Row), wrap({ list: [{}], ...numbers }), ApiDataSchemeError, 'Invalid input'],
  [page(Row), wrap({ list: [] }), ApiDataSchemeError, 'Invalid input'],
  [simple(), wrap({}, 60003), MicroApiError, '好'],
  [assertDataStatus(0), { status: 1, message: '已存在' }, CustomApiError, '已存在'],
  [assertDataStatus(0), { status: 1, message: null }, CustomApiError, 'Response data status mismatch and no message'],
  [assertDataStatus(0), { status: true }, CustomApiError, 'Response data structure mismatch'],
  [status(0, anything), { status: '0' }, CustomApiError, /^$/],
  [status('1', anything), { status: 1, message: '失败' }, CustomApiError, '失败'],
  [result(0, anything), null, CustomApiError, /^$/],
  [accepted(anything), { result: false, msg: '保存失败' }, CustomApiError, '保存失败'],
])('%p refuses %j', (take, reply, type, message) => {
  expect(() => take(reply)).toThrow(type);
  expect(() => take(reply)).toThrow(message);
});

test('a refusal without words leaves the wording to the screen', () => {
  try {
    status(0, anything)({ status: 1 });
  } catch (error) {
    expect(getUserAccessibleErrorMessage(error)).toBeUndefined();
  }
  expect.assertions(1);
});
