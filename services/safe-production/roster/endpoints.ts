import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { listOf } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { result, status } from '~/core/api/takes';
import { text } from '~/core/workflow/fieldSchemas';
import type { Range } from '~/core/workflow/useShelvedPages';

const SAFETY = '/QVZ/safetyProduction';

const day = { uuid: text, orgNo: text, orgName: text, zbDate: text };

/** A day of the roster, and its leader if it has one. */
const LeaderWatchDuty = z.object({ ...day, zbldId: text, zbldName: text, isExistChange: text });
export type LeaderWatchDuty = z.infer<typeof LeaderWatchDuty>;

/** The leader "before" asks the leader "now" to take a day over. It goes back with all that it came with. */
const LeaderWatchChange = z.looseObject({
  ...day,
  beforeZbldId: text,
  beforeZbldName: text,
  nowZbldId: text,
  nowZbldName: text,
  changeWatchReason: text,
  status: text,
  isAgree: text,
  recordFlag: text,
});
export type LeaderWatchChange = z.infer<typeof LeaderWatchChange>;

type Weeks = Record<'startDate' | 'endDate' | 'orgNo', string>;

export const queryDutyDays = endpoint({
  ...restRow<Weeks>(`${SAFETY}/QueryLeaderWatchDutyList`),
  take: result(0, listOf(LeaderWatchDuty)),
});

export const queryChanges = endpoint({
  ...restRow<Weeks & Range>(`${SAFETY}/QueryLeaderWatchChangeList`),
  take: result(0, listOf(LeaderWatchChange)),
});

const write = (path: string) => endpoint({ ...restRow(path), writes: true, take: status(0, z.unknown()) });

export const sendChange = write(`${SAFETY}/SendLeaderWatchChangeData`);
export const withdrawChange = write('/QVZ/epowerSale/DeleteLeaderWatchChangeData');
