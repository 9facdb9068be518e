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
 * the form fills in its times as if it had been opened for that, or for the earliest time that its user has entered. One from long before says
 * that the work was done then, and all stay.
 */
export function useBeginWork<Values extends object>(form: FormInstance<Values>, { opened, readAnew, openAs }: ReturnType<typeof useNow>) {
  return useFunc(() => {
    const entered = form.edits().map(({ to }) => dayjs(String(to), [TO_THE_SECOND, TO_THE_MINUTE], true));
    if (!isLongAgo(opened) || entered.some(isLongAgo)) return;
    openAs(Math.min(...[readAnew(), ...entered.filter(time => time.isValid())].map(Number)));
  });
}
