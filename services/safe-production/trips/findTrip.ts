import dayjs from 'dayjs';

import { call } from '~/core/api/call';
import { UnknownOutcomeError } from '~/core/errors/errors';
import type { Unit } from '~/core/ticket/units/units';
import { findInList } from '~/core/workflow/holds';

import { queryTripData, type TripRecord } from './endpoints';

/** In months. A date that was entered wrongly is mostly put right by a few days, or by its month or year alone. */
const CORRECTIONS = [0, -1, 1, -12, 12];

/**
 * The trip as it now stands. Only the ledger gives it, month by month, and a colleague may have given it another date or another one of
 * these units. Where none of the months has it, nobody knows.
 */
export async function findTrip({ uuid, orgNo, tripTime }: TripRecord, units?: Unit) {
  for (const months of CORRECTIONS) {
    const month = { org_no: units?.value ?? orgNo ?? '', year_month: dayjs(tripTime).add(months, 'month').format('YYYY-MM') };
    const search = findInList(range => call(queryTripData, { ...month, ...range }), uuid);
    const found = await search.catch((error: unknown) => {
      if (!(error instanceof UnknownOutcomeError)) throw error;
    });
    if (found) return found;
  }
  throw new UnknownOutcomeError();
}
