import { asNoticeError } from '~/core/errors/errorWording';

import { parseDetail, type Pair } from './pairs';

/** How a kind of record is written. `Context` is what its functions need to know beside the values. */
export interface Writing<Values, Context> {
  pairs?: readonly Pair<Values>[];
  /** The last word before the call, which may take its time: a text refuses with that text, `false` without any. */
  check?: (values: Values, context: Context) => string | boolean | undefined | Promise<string | boolean | undefined>;
  /** Makes the call, and gives the record as it then stands: the reply, or what was sent. */
  write: (body: Values, context: Context) => Promise<Values>;
}

/** Checks the values of a form and writes them as a record. It gives nothing when the check has called the write off. */
export async function writeRecord<Values extends object, Context>(
  { pairs = [], check, write }: Writing<Values, Context>,
  values: Values,
  context: Context,
) {
  const verdict = await check?.(values, context);
  if (typeof verdict === 'string') throw asNoticeError(verdict);
  return verdict === false ? undefined : write(parseDetail(pairs, values), context);
}
