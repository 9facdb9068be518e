/*
 * Lists, saves and deletes trip records, kept in the `trips` table under their uuid. What a user
 * may see or file depends on the units under their own, while deleting is left to whoever created
 * the record. Failures here are ordinary replies with `result: false`, not refusals.
 */
import { omitBy } from 'es-toolkit';
import { randomUUID } from 'node:crypto';

import type { Call } from '../answer';
import { micro } from '../micro';
import { orgsUnder } from '../world/organisations';
import { trips } from '../world/trips';

const isSeen = ({ user }: Call, unit: string) => orgsUnder(user.orgNo).some(({ orgNo }) => orgNo === unit);

function list(call: Call) {
  const { args, text, paged } = call;
  // The month is matched as the start of the time, so `2024-05` finds `2024-05-17`, and an empty
  // text finds every month.
  const found = [...trips().byId.values()]
    .filter(
      ({ orgNo, tripTime }) => tripTime.startsWith(text('year_month')) && (!args.org_no || orgNo === args.org_no) && isSeen(call, orgNo),
    )
    .toSorted((one, other) => other.tripTime.localeCompare(one.tripTime));
  // The total counts all matches, before the page is cut.
  return { total: found.length, results: paged(found) };
}

function save(call: Call) {
  const { args, text, user } = call;
  const [orgNo, tripTime] = [text('org_no'), text('trip_time')];
  const held = args.uuid ? trips().byId.get(text('uuid')) : undefined;
  if (args.uuid && !held) return { result: false, msg: '该记录已被删除' };
  // An edit needs both units to be visible, the new one and the one held so far; otherwise a
  // record could be pulled out of another unit.
  if (!isSeen(call, orgNo) || (held && !isSeen(call, held.orgNo))) return { result: false, msg: '无权填报该单位的记录' };

  // An edit keeps the uuid, number and creator. The right side runs only for a new record, so
  // editing uses up no number.
  const { uuid, xh, createId } = held ?? { uuid: randomUUID(), xh: ++trips().lastNumber, createId: user.userId };
  // Most fields come twice, and go back in camel case.
  const fields = omitBy(args, (_, key) => key === 'submit' || key.includes('_'));
  // The fixed values come after the request's fields, so a body can't replace the number or the
  // creator.
  trips().byId.set(uuid, { ...fields, uuid, xh, createId, orgNo, tripTime });
  return { result: true };
}

function remove({ text, user }: Call) {
  const trip = trips().byId.get(text('uuid'));
  if (!trip) return { result: false, message: '该记录已被删除' };
  if (trip.createId !== user.userId) return { result: false, message: '只有填报人可以删除' };
  return { result: trips().byId.delete(trip.uuid) };
}

export default () => {
  const at = 'aqsc-reportforms-microservice-business/aqsc/reportforms';
  micro.post(`${at}/queryTripData`, list);
  micro.post(`${at}/saveTripDate`, save);
  micro.post(`${at}/delTripDate`, remove);
};
