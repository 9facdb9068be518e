import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { rowsOf } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { figure, text } from '~/core/workflow/fieldSchemas';

const Period = z.object({
  sbid: text,
  sbmc: text,
  facmc: text,
  /** The kind of test, and its name. */
  sylx: text,
  sylxmc: text,
  lastdate: text,
  nextdate: text,
  /** Until the next test; below 0 when it is overdue. */
  days: figure,
});
export type Period = z.infer<typeof Period>;

export interface PeriodFilter {
  /** The organisation's number. */
  sscq?: string;
  /** Soon due, or overdue. */
  type?: 'jjdq' | 'ydq';
}

export const listSyzqData = endpoint({
  name: 'listSyzqData',
  via: 'olderService',
  path: 'rest-service/newenergy/energyexfunction',
  send: (filter: PeriodFilter) => ({ json: { invokemethod: 'listSyzqData', ...filter } }),
  take: plain(z.object({ sydatas: rowsOf(Period).nullish() })),
});
