import { z } from 'zod';

import { FORM_ERROR, type Messages } from './FormInstance';

type Issue = z.core.$ZodRawIssue;
type Bounds = Extract<Issue, { code: 'too_small' | 'too_big' }>;

const inChinese = z.locales.zhCN().localeError;

const sizeUnits: Partial<Record<string, string>> = { array: '个元素', string: '个字符' };
const formatNames: Partial<Record<string, string>> = { email: '邮箱', url: '链接', datetime: '时间', ipv4: 'ip', ipv6: 'ip' };

/** How a bound reads: when it is exact, when it may be met, and when it may not. */
const wordings = {
  too_small: { size: ['是', '包含至少', '包含超过'], number: ['为', '大于等于', '大于'], date: ['是', '大于等于', '大于'] },
  too_big: { size: ['是', '包含最多', '包含少于'], number: ['为', '小于等于', '小于'], date: ['是', '小于等于 ', '小于 '] },
} as const;

function describeBound(issue: Bounds) {
  const { code, origin, exact, inclusive } = issue;
  if (code === 'too_small' && issue.input === '') return '此项必填';
  const bound = code === 'too_small' ? issue.minimum : issue.maximum;
  const words = wordings[code];
  const which = exact ? 0 : inclusive ? 1 : 2;
  const unit = sizeUnits[origin];
  if (unit) return `必须${words.size[which]}${bound}${unit}`;
  if (origin === 'date') return `日期必须${words.date[which]}${new Date(Number(bound)).toLocaleString()}`;
  const isNumber = origin === 'number' || origin === 'int' || (origin === 'bigint' && code === 'too_big');
  return isNumber ? `数字必须${words.number[which]}${bound}` : 'Invalid input';
}

function describeFormat(issue: Extract<Issue, { code: 'invalid_format' }>) {
  const { format, inst } = issue;
  if (format === 'includes') {
    const { position } = (inst?._zod.def ?? {}) as { position?: number };
    return `格式错误: 必须包含"${issue.includes}"${position === undefined ? '' : `在大于或等于${position}处`}`;
  }
  if (format === 'starts_with') return `格式错误: 必须以"${issue.prefix}"开头`;
  if (format === 'ends_with') return `格式错误: 必须以"${issue.suffix}"结尾`;
  return `${formatNames[format] ?? ''}格式错误`;
}

function describe(issue: Issue) {
  switch (issue.code) {
    case 'invalid_type':
      return issue.input == null ? '此项必填' : '类型错误';
    case 'too_small':
    case 'too_big':
      return describeBound(issue);
    case 'invalid_format':
      return describeFormat(issue);
    default:
      return inChinese(issue);
  }
}

/** Tells in Chinese what a record schema finds wrong: `schema.safeParse(values, { error: formErrorMap })`. */
export const formErrorMap: z.core.$ZodErrorMap = issue => {
  const message = describe(issue);
  return typeof message === 'string' ? { message } : message;
};

/** Lets a form's `validate` ask a schema. The form keeps the values as they were entered. */
export const validateBySchema =
  (schema: z.ZodType) =>
  (values: unknown): Messages => {
    const { error } = schema.safeParse(values, { error: formErrorMap });
    // Of several faults of one field the first counts.
    return Object.fromEntries((error?.issues ?? []).map(({ path, message }) => [path.join('.') || FORM_ERROR, message] as const).reverse());
  };

export const phoneRegex = /^1[3-9]\d{9}$/;
export const phoneSchema = z.string().trim().regex(phoneRegex, '无效的电话');
/** The same for a field that may stay empty. */
export const nullishPhoneSchema = z
  .string()
  .trim()
  .refine(text => text === '' || phoneRegex.test(text), '无效的电话')
  .nullish();

/** The parsed value, if it satisfies the schema. */
export const tryParse = <T>(schema: z.ZodType<T>, value: unknown) => schema.safeParse(value).data;

export const getSafeparseValue = <T, F>(result: z.ZodSafeParseResult<T>, fallback: F) => (result.success ? result.data : fallback);
