import { asNoticeError, getErrorReason } from '~/core/errors/errorWording';
import { notifyError } from '~/core/kit/errorNotice';

import { parseDetail, type Pair } from './pairs';

/** How a kind of record is written. `Context` is what its functions need to know beside the values. */
export interface Writing<Values, Context> {
  pairs?: readonly Pair<Values>[];
  /** The last word before the call, which may take its time: a text refuses with that text, `false` without any. */
  check?: (values: Values, context: Context) => string | boolean | undefined | Promise<string | boolean | undefined>;
  /** Makes the call, and gives the record as it then stands: the reply, or what was sent. */
  write: (body: Values, context: Context) => Promise<Values>;
  /** A failure reads "保存失败: …". Otherwise its reason stands alone, where it has one. */
  namesFailure?: boolean;
}

/** Checks the values of a form and writes them as a record. It gives nothing when the check has called the write off. */
export async function writeRecord<Values extends object, Context>(
  { pairs = [], check, write, namesFailure }: Writing<Values, Context>,
  values: Values,
  context: Context,
) {
  try {
    const verdict = await check?.(values, context);
    if (typeof verdict === 'string') throw asNoticeError(verdict);
    return verdict === false ? undefined : await write(parseDetail(pairs, values), context);
  } catch (error) {
    // Whoever follows the write passes over a failure that has been shown.
    if (!namesFailure && getErrorReason(error)) notifyError(error);
    throw error;
  }
}
