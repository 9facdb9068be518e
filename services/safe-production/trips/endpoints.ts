import { mapKeys, pick, snakeCase } from 'es-toolkit';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { formBody } from '~/core/api/formBody';
import { givenListIn } from '~/core/api/replyParts';
import { accepted, plain } from '~/core/api/takes';
import { asNoticeError } from '~/core/errors/errorWording';
import { text } from '~/core/workflow/fieldSchemas';
import type { Range } from '~/core/workflow/useShelvedPages';

const REPORTS = 'aqsc-reportforms-microservice-business/aqsc/reportforms';

const tripFields = z.object({
  uuid: text,
  xh: text,
  createId: text,
  orgNo: text,
  orgName: text,
  tripTime: text,
  switchName: text,
  voltagelevelid: text,
  voltagelevelname: text,
  substationId: text,
  substationName: text,
  switchLine: text,
  reason: text,
  responsibilityAscription: text,
  responsibilityAscriptionName: text,
  isSpareSwitch: text,
  isSpareSwitchName: text,
  powerCutDurationHour: text,
  powerCutDurationMinute: text,
  /** The seconds beside the hours and minutes, not the whole. */
  powerCutDuration: text,
  bz: text,
});
export type TripRecord = z.infer<typeof tripFields>;

export const queryTripData = endpoint({
  name: 'trips',
  via: 'olderMicro',
  path: `${REPORTS}/queryTripData`,
  send: (filter: Range & { org_no: string; year_month: string }) => ({ body: formBody(filter) }),
  take: plain(givenListIn('results', tripFields.loose())),
});

export const deleteTrip = endpoint({
  name: 'delete-trip',
  via: 'olderMicro',
  path: `${REPORTS}/delTripDate`,
  send: ({ uuid, createId }: TripRecord) => ({ body: formBody({ uuid, create_id: createId }) }),
  writes: true,
  take: accepted(z.unknown()),
});

/** These travel a second time, in snake case. */
const sentTwice = [
  'orgNo',
  'orgName',
  'tripTime',
  'switchName',
  'substationId',
  'substationName',
  'switchLine',
  'responsibilityAscription',
  'isSpareSwitch',
  'powerCutDuration',
  'powerCutDurationHour',
  'powerCutDurationMinute',
] as const;

const Saved = z.object({ result: z.unknown().optional(), msg: text }).catch({});

export const saveTrip = endpoint({
  name: 'save-trip',
  via: 'olderMicro',
  path: `${REPORTS}/saveTripDate`,
  send: (trip: TripRecord) => ({ body: formBody({ ...trip, ...mapKeys(pick(trip, sentTwice), (_, key) => snakeCase(key)) }) }),
  writes: true,
  take(reply) {
    const { result, msg } = Saved.parse(reply);
    if (!result) throw asNoticeError(msg || '保存失败');
  },
});
