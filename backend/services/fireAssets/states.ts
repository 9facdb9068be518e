/*
 * Shows the current state of fire assets as a list, the sensors of one asset in detail, and
 * today's curve of one measure. `sensorsOf` judges the sensors for both the list and the detail,
 * so the two follow the same rules. Assets are looked up under the caller's organisation, and one
 * that isn't found there is left out of the list or refused.
 */
import { round } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { legacy } from '../../legacy';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { formatTime, startOfDay } from '../../world/clock';
import { deviceUnder, equipmentUnder, wayTo, type Equipment } from '../../world/equipment';
import { episodeKinds } from '../../world/plant/episodes';
import { isOnline } from '../../world/plant/links';
import { measuresOf } from '../../world/plant/measuresOf';
import { curveOf, latestOf, readingOf } from '../../world/readings';

/**
 * The numbers must rise with severity, because `rowOf` takes the highest as the state of the whole
 * asset.
 */
const State = { normal: '0', warning: '1', broken: '2', offline: '3' };

/**
 * Looked up by a measure's unit; one with any other unit has no limit and never warns.
 */
const limitsByUnit: Record<string, number> = { '℃': episodeKinds.hotCable.limit, mA: episodeKinds.leakage.limit };

const assetsUnder = (orgNo: string) => equipmentUnder(orgNo).filter(({ fire }) => fire);

function sensorsOf(asset: Equipment) {
  return Object.entries(measuresOf(asset)).map(([tag, { unit = '' }]) => {
    // A broken sensor, or one without a reading, leaves both time and value undefined.
    const [time, value] = (asset.fire?.brokenSensor !== tag && latestOf(asset, tag)) || [];
    // A value has to exceed the limit to warn; one exactly on it is normal. Being offline
    // overrides the result, though the last value is still passed on.
    const sensed = value === undefined ? State.broken : value > (limitsByUnit[unit] ?? Infinity) ? State.warning : State.normal;
    return { tag, time, value, state: isOnline(asset) ? sensed : State.offline };
  });
}

/**
 * Sensors in states 0, 1 and 0 make the status 1.
 */
const rowOf = (asset: Equipment) => ({
  assetId: String(asset.id),
  stationName: wayTo(asset.id)[0]?.name,
  assetName: asset.name,
  status: String(Math.max(...sensorsOf(asset).map(({ state }) => Number(state)))),
  classname: asset.className,
  devType: asset.fire?.devType,
  sourceAddr: asset.fire?.sourceAddr,
});

/** The newest first, so that what was just registered is found at once. */
function page({ user, text, paged }: Call) {
  // The organisation comes from the request, so each asset is also checked against the user's own.
  const found = assetsUnder(text('subBuroNo'))
    .filter(({ id }) => deviceUnder(user.orgNo, id))
    .sort((one, other) => (other.since ?? 0) - (one.since ?? 0));
  return paged(found).map(rowOf);
}

function detailOf(asset: Equipment) {
  const sensors = sensorsOf(asset);
  const fields = sensors.flatMap(({ tag, value, state }) => [
    [`value${tag}`, value?.toFixed(1)],
    [`state${tag}`, state],
  ]);
  // The first sensor's time stands for the asset; if it has none, there is no update time.
  const time = sensors[0]?.time;
  return { ...Object.fromEntries(fields), lastUpdateDate: time && formatTime(time) };
}

/** Today's curve, up to this second. */
function historyOf(asset: Equipment, tag: string) {
  if (asset.fire?.brokenSensor === tag) return [];
  const points = curveOf(asset, tag, startOfDay(), Date.now());
  // One that was registered today has its first point at once, not with the next step of the curve.
  const { since = 0 } = asset;
  // Skipped if the curve already begins at that moment, so the point isn't doubled.
  const first = since > startOfDay() && since !== points[0]?.[0] ? readingOf(asset, tag, since) : undefined;
  if (first !== undefined) points.unshift([since, first]);
  const latest = latestOf(asset, tag);
  // The latest reading is added only if it is newer than the curve's end: after a last point at
  // 11:15, one from 11:19 is appended. An empty curve is measured against the start of the day.
  if (latest && latest[0] > (points.at(-1)?.[0] ?? startOfDay())) points.push(latest);
  return points.map(([time, value]) => ({ time: formatTime(time, 'HH:mm'), value: round(value, 1) }));
}

function assetOf({ user, number }: Call, name: string) {
  const asset = deviceUnder(user.orgNo, number(name));
  return asset?.fire ? asset : refuse('设备不存在或无权查看');
}

export default () => {
  // Several assets of one organisation fall together under a single key.
  legacy.on('org_fire_relevant', '', '', ({ user }) => Object.fromEntries(assetsUnder(user.orgNo).map(({ orgNo }) => [orgNo, true])));

  const methods = {
    queryFireAssetRtInfo: page,
    queryFireAssetRtDetail: (call: Call) => detailOf(assetOf(call, 'assetId')),
    queryAssetRtCurDate: (call: Call) => historyOf(assetOf(call, 'devId'), call.text('measureTag')),
  };
  for (const [name, handler] of Object.entries(methods)) rest.post(`rest-service/QVZ/assetrt/${name}`, withStatus(handler));
};
