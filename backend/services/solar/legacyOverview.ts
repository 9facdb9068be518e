/*
 * Feeds the legacy overview of all the stations a user may see: totals, a power curve, energy over
 * time and by station, and a searchable station list. The handlers start from the user's own
 * stations and the current day, month, year or total, and reckon from there. Chart replies pass
 * through `quoted`, which turns both lists into text, while the other replies are plain objects.
 */
import { round, sumBy } from 'es-toolkit';

import type { Call } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { formatTime } from '../../world/clock';
import type { Equipment } from '../../world/equipment';
import type { Span } from '../../world/periods';
import { energyBetween } from '../../world/plant/power';
import { lifetimeOf, yieldOf, yieldsOf } from '../../world/solar';
import { pictureOf, placeOfStation, stationsUnder } from '../../world/solarStations';
import { askedEpower, figureText, latestText } from './asked';
import { askedKind, currentPeriod, quoted, savingsOf } from './legacyFigures';
import { powerThrough } from './powerThrough';

const ownStations = ({ user }: Call) => stationsUnder(user.orgNo);

/** The same as `yieldOf` gives, without the cost of all its other figures. */
const generatedBy = (stations: Equipment[], { from, to }: Span) => sumBy(stations, station => energyBetween(station, from, to));

function overview(call: Call) {
  const stations = ownStations(call);
  // Sums all stations anew at each call. The savings below are those of today: 10000 kWh make
  // 5.703 tonnes, sent as `jco2` '5.70', and 5.703 / 0.67 gives `jtree` '8.51'.
  const generated = (kind: Parameters<typeof currentPeriod>[0]) => generatedBy(stations, currentPeriod(kind));
  return {
    dzsl: String(stations.length),
    zjrl: String(sumBy(stations, ({ capacity = 0 }) => capacity)),
    ...savingsOf(generated('day')),
    curddl: figureText(generated('day'), 0),
    curmdl: figureText(generated('month'), 0),
    curydl: figureText(generated('year'), 0),
    totadl: figureText(
      sumBy(stations, station => lifetimeOf(station).generated),
      0,
    ),
    curdate: formatTime(Date.now(), 'YYYY-MM-DD'),
  };
}

function totalEnergy(call: Call) {
  // The kind also sets how finely the time is cut; for the total there is one slice for each year.
  const { slices } = currentPeriod(askedKind(call, 'type'));
  return quoted({
    cat: slices.map(({ label }) => label),
    data: yieldsOf(ownStations(call), slices).map(({ generated }) => round(generated, 2)),
  });
}

/** The best last, since the chart draws them from the bottom up. */
function energyByStation(call: Call) {
  const period = currentPeriod(askedKind(call, 'type'));
  // Rounding comes before sorting, so the order agrees with the figures shown. Name and energy
  // stay together in a row until after the sort, or the two lists would no longer match.
  const rows = ownStations(call).map(station => ({ name: station.name, energy: round(generatedBy([station], period), 2) }));
  rows.sort((a, b) => a.energy - b.energy);
  return quoted({ cat: rows.map(({ name }) => name), data: rows.map(({ energy }) => energy) });
}

function stationRecord(station: Equipment) {
  // Today's income is needed as well, so this uses `yieldOf` and not the cheaper `generatedBy`.
  const [today, total] = [yieldOf([station], currentPeriod('day')), lifetimeOf(station)];
  // A station without a known place still sends both coordinates, as blank text.
  const place = placeOfStation(station);
  return {
    id: String(station.id),
    name: station.name,
    zjrl: figureText(station.capacity, 0),
    fdgl: latestText(station, 'GEN_Pt'),
    drfd: figureText(today.generated),
    drsy: figureText(today.income),
    ljfd: figureText(total.generated, 0),
    ljsy: figureText(total.income, 0),
    pic: pictureOf(station),
    latitude: String(place?.latitude ?? ''),
    longitude: String(place?.longitude ?? ''),
  };
}

/** A limit of -1 asks for all. */
function stationList(call: Call) {
  // Matches any part of the name, with upper and lower case kept apart. Filtering comes before
  // paging, so that pages are cut from the matches, and the costly records are built last, for the
  // asked page alone.
  const found = ownStations(call).filter(({ name }) => name.includes(String(call.args.name ?? '')));
  return call.paged(found, 20).map(stationRecord);
}

export default () => {
  rest.post('rest-service/newenergy/querysyglxx', overview);
  // With a `type` it is the curve of all stations, else that of one.
  rest.post('rest-service/newenergy/queryssgl', call =>
    quoted(powerThrough(call.args.type ? ownStations(call) : [askedEpower(call)], Date.now())),
  );
  rest.post('rest-service/newenergy/querysyfdl', totalEnergy);
  rest.post('rest-service/newenergy/querydzfdmx', energyByStation);
  rest.post('rest-service/newenergy/queryEpowerSystemInfo', withStatus(stationList));
};
