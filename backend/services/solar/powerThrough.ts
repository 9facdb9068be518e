import { range, round, sumBy } from 'es-toolkit';

import { formatTime, MINUTE } from '../../world/clock';
import type { Equipment } from '../../world/equipment';
import { sliceAt } from '../../world/periods';
import { curveOf } from '../../world/readings';

const STEP = 15 * MINUTE;

/** What stations generate together through a day, as far as it has come. Where none has reported there is a gap. */
export function powerThrough(stations: readonly Equipment[], day: number) {
  const { from, to } = sliceAt('day', day);
  const curves = stations.map(station => new Map(curveOf(station, 'GEN_Pt', from, to, STEP)));
  const times = range(from, to, STEP).filter(time => time <= Date.now());
  const powerAt = (time: number) =>
    curves.some(curve => curve.has(time))
      ? round(
          sumBy(curves, curve => curve.get(time) ?? 0),
          2,
        )
      : null;
  return { cat: times.map(time => formatTime(time, 'HH:mm')), data: times.map(powerAt) };
}
