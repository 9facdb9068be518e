import { z } from 'zod';

import { createForm } from './createForm';
import { formErrorMap, nullishPhoneSchema, phoneSchema } from './formErrorMap';
import { getFormErrorMessage } from './getFormErrorMessage';
import { parseRationalNumber, validateRules, type FieldRules } from './rules';

test.each<[FieldRules, unknown, string | undefined]>([
  [{ required: true }, '   ', 'X 必填'],
  [{ type: 'number', range: [1] }, '   ', undefined],
  [[{ required: true, message: '请填写' }, { len: 3 }], undefined, '请填写'],
  [{ type: 'number' }, '5', 'X 必须是数字'],
  [{ type: 'string' }, 5, 'X 必须是字符串'],
  [{ type: 'phone' }, 13800000000, undefined],
  [{ type: 'phone' }, '23800000000', 'X 不是有效电话号码'],
  [{ range: [6, 20] }, 'abcde', 'X 长度必须大于6'],
  [{ range: [0, 200] }, 200, undefined],
  [{ range: [0, 200] }, 201, 'X 必须小于200'],
  [{ range: [null, 1] }, ['a', 'b'], 'X 长度必须小于1'],
  [{ len: 11 }, '1380000000', 'X 长度必须为11'],
  [{ range: [3, 4] }, { any: 'record' }, undefined],
  [{ type: 'positiveInteger' }, '012', undefined],
  [{ type: 'positiveInteger' }, '2.5', 'X 不是正整数'],
  [{ type: 'positiveInteger', range: [1, 50] }, '1e9', 'X 必须小于50'],
  [{ type: 'positiveInteger', len: 7 }, '7.0', undefined],
  [{ type: 'rationalNumber', range: [-40, 60] }, '-0.25', undefined],
  [{ type: 'rationalNumber' }, '1,5', 'X 不是有效数字'],
  [{ type: 'rationalNumber', message: (...parts) => parts.join('|') }, 'x', '{0} 不是有效数字|X||'],
  [{ type: 'toString' as 'string' }, 5, undefined],
  [{ required: true, range: [2], message: (_, name, word, bound) => `${name}${word}${bound}` }, 'a', 'X长度2'],
])('%j on %j: %s', (rules, value, message) => {
  expect(validateRules(rules, value, 'X')).toBe(message);
});

test('decimal texts', () => {
  const numbers = ['-0.5', '12', '3.25', '012', '1.', '.5', '1e5', ' 1', '+5'].map(parseRationalNumber);
  expect(numbers).toEqual([-0.5, 12, 3.25, NaN, NaN, NaN, NaN, NaN, NaN]);
});

test.each<[z.ZodType, unknown, string]>([
  [z.string(), undefined, '此项必填'],
  [z.string(), 3, '类型错误'],
  [z.string().min(3), '', '此项必填'],
  [z.string().min(3), 'ab', '必须包含至少3个字符'],
  [z.array(z.number()).length(2), [1, 2, 3], '必须是2个元素'],
  [z.number().gt(3), 3, '数字必须大于3'],
  [z.bigint().min(3n), 2n, 'Invalid input'],
  [z.bigint().max(3n), 5n, '数字必须小于等于3'],
  [z.email(), 'x', '邮箱格式错误'],
  [z.uuid(), 'x', '格式错误'],
  [z.string().regex(/^\d$/), 'x', '格式错误'],
  [z.string().includes('ab', { position: 2 }), 'x', '格式错误: 必须包含"ab"在大于或等于2处'],
  [z.string().startsWith('q'), 'x', '格式错误: 必须以"q"开头'],
  [nullishPhoneSchema, '12800000000', '无效的电话'],
  [phoneSchema, '', '无效的电话'],
])('schema %#', (schema, value, message) => {
  expect(schema.safeParse(value, { error: formErrorMap }).error?.issues[0]?.message).toBe(message);
});

test('a phone that may stay empty', () => {
  const parsed = ['', null, undefined, ' 13800000000 '].map(value => nullishPhoneSchema.safeParse(value).data);
  expect(parsed).toEqual(['', null, undefined, '13800000000']);
});

test('the error of the form as a whole stands for all others', () => {
  const errors = { a: 'x', b: { c: 'y' }, d: ['z'], e: { message: 'm', prettyMessage: 'p' } };
  expect(getFormErrorMessage(errors)).toBe('x\ny\nz\np');
  const form = createForm({ validate: () => ({ ...errors, e: undefined, root: '保存失败' }) });
  expect(getFormErrorMessage(form.getState().errors)).toBe('保存失败');
  expect(getFormErrorMessage(undefined)).toBe('');
});
