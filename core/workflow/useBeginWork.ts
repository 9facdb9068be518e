import dayjs, { type Dayjs } from 'dayjs';

import type { FormInstance } from '~/core/form/FormInstance';
import { useFunc } from '~/core/tools/reactHooks';

import { TO_THE_MINUTE, TO_THE_SECOND } from './defaults';
import type { useNow } from './useNow';

/** In hours. What is done sooner may have been under way since the record was opened. */
const LONG = 4;
const isLongAgo = (time: Dayjs) => dayjs().diff(time, 'hour') >= LONG;

/**
 * For the first act of the work that a record is about. Where it was opened long before, as in the evening, it was only looked at until now:
 * the form fills in its times as if it had been opened for that, unless its user has entered a time of then.
 */
export function useBeginWork<Values extends object>(form: FormInstance<Values>, { opened, readAnew, openAs }: ReturnType<typeof useNow>) {
  const isOfThen = (value: unknown) => isLongAgo(dayjs(String(value), [TO_THE_SECOND, TO_THE_MINUTE], true));
  return useFunc(() => {
    if (isLongAgo(opened) && !form.edits().some(({ to }) => isOfThen(to))) openAs(readAnew().valueOf());
  });
}
