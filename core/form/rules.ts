import { phoneReg } from '~/core/tools/basics';

import { isEmpty } from './isEmpty';

/** `{0}` is the field's name, `{1}` the word for a length, `{2}` the bound. */
type MessageMaker = (template: string, fieldName: string, word?: string, bound?: string) => string;

export interface FieldRule {
  type?: 'string' | 'number' | 'phone' | 'rationalNumber' | 'positiveInteger';
  required?: boolean;
  /** Bounds of a number, or of the length of a text or list; the bounds themselves pass. */
  range?: readonly [min?: number | null, max?: number | null];
  len?: number;
  message?: string | MessageMaker;
}

export type FieldRules = FieldRule | readonly FieldRule[];

const decimal = /^-?(0|[1-9]\d*)(\.\d+)?$/;

/** The number that a text stands for, or NaN. */
export function parseRationalNumber(value: unknown) {
  if (typeof value === 'number') return value;
  return typeof value === 'string' && decimal.test(value) ? Number(value) : NaN;
}

const isNumber = (value: unknown): value is number => typeof value === 'number';

interface TypeTest {
  test: (value: unknown) => boolean;
  message: string;
  /** The number that the bounds hold for, where it is not the value's own. */
  measure?: (value: unknown) => number;
}

const types: Record<NonNullable<FieldRule['type']>, TypeTest> = {
  string: { test: value => typeof value === 'string', message: '{0} 必须是字符串' },
  number: { test: isNumber, message: '{0} 必须是数字' },
  phone: { test: value => phoneReg.test(String(value)), message: '{0} 不是有效电话号码' },
  rationalNumber: {
    test: value => Number.isFinite(parseRationalNumber(value)),
    message: '{0} 不是有效数字',
    measure: parseRationalNumber,
  },
  positiveInteger: {
    test: value => Number.isInteger(Number(value)) && Number(value) > 0,
    message: '{0} 不是正整数',
    measure: Number,
  },
};

function measure(value: unknown, type?: TypeTest): { quantity?: number; word: string } {
  if (type?.measure) return { quantity: type.measure(value), word: '' };
  if (isNumber(value)) return { quantity: value, word: '' };
  const { length } = value as { length?: unknown };
  return { quantity: isNumber(length) ? length : undefined, word: '长度' };
}

function validateRule({ type, required, range, len, message }: FieldRule, value: unknown, fieldName: string) {
  const fail = (template: string, word?: string, bound?: number) => {
    if (typeof message === 'string') return message;
    const limit = bound === undefined ? undefined : String(bound);
    if (message) return message(template, fieldName, word, limit);
    return [fieldName, word, limit].reduce<string>((text, part, at) => text.replace(`{${at}}`, () => part ?? ''), template);
  };

  if (isEmpty(value)) return required ? fail('{0} 必填') : undefined;
  // Rules come from servers as well, which may name a type of their own.
  const known = type && Object.hasOwn(types, type) ? types[type] : undefined;
  if (known && !known.test(value)) return fail(known.message);

  const { quantity, word } = measure(value, known);
  if (quantity === undefined) return undefined;
  const [min, max] = range ?? [];
  if (isNumber(min) && min > quantity) return fail('{0} {1}必须大于{2}', word, min);
  if (isNumber(max) && max < quantity) return fail('{0} {1}必须小于{2}', word, max);
  if (isNumber(len) && len !== quantity) return fail('{0} {1}必须为{2}', word, len);
  return undefined;
}

/** The message of the first rule that the value breaks. */
export function validateRules(rules: FieldRules, value: unknown, fieldName = '') {
  for (const rule of [rules].flat() as FieldRule[]) {
    const message = validateRule(rule, value, fieldName);
    if (message !== undefined) return message;
  }
  return undefined;
}
