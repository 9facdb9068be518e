/*
 * Compares the machines of a unit by their electricity: as a ranking with shares, and as average
 * load against the rating. Both read one total for each machine over the asked period. The ranking
 * serves the factory and the space family alike, which differ only in the argument that names the
 * unit and in the reply's fields.
 */
import { sumBy } from 'es-toolkit';

import type { Call } from '../../answer';
import { HOUR } from '../../world/clock';
import { lastReading, usageOf } from '../../world/energy';
import { POWER } from '../../world/energyKinds';
import { askedMachines, askedPeriod, askedUnit, shown } from './asked';
import { enFactory, facEnergy, spaceEnergy } from './families';

function ranking(call: Call, unitName: string) {
  const period = askedPeriod(call);
  const used = askedMachines(call, unitName).map(machine => ({ sbmc: machine.name, energy: usageOf(machine, POWER, period).total }));
  // The shares refer to the sum of the asked machines, not to the unit's own total. A sum of 0
  // ends here, before it is divided by.
  const total = sumBy(used, ({ energy }) => energy);
  if (!total) return [];
  // A year's figures are long enough without decimals.
  const decimals = call.args.daytype === 'year' ? 0 : 2;
  return used
    .sort((one, other) => other.energy - one.energy)
    .map(({ sbmc, energy }) => ({
      time: period.label,
      sbmc,
      ele: shown(energy, decimals),
      facele: shown(total, decimals),
      pct: shown((100 * energy) / total),
    }));
}

function utilisation(call: Call) {
  const unit = askedUnit(call, 'dwbm');
  const period = askedPeriod(call, 'dateType');
  // Only hours up to the last reading count, or a day still running would show too low a load.
  const hours = (Math.min(period.to, lastReading()) - period.from) / HOUR;
  return {
    result: (period.slices.length ? unit.machines : []).map(machine => {
      // With 50 kWh in 10 hours the load is 5 kW, which is 25% for a rating of 20. Where no hour
      // has passed it is 0.
      const load = hours ? usageOf(machine, POWER, period).total / hours : 0;
      const avgRatio = `${shown((100 * load) / machine.rating, 1)}%`;
      return { id: machine.id, buro: unit.name, name: machine.name, ratio: shown(machine.rating), avgLoad: shown(load), avgRatio };
    }),
  };
}

export default () => {
  // This one alone tells its success by 0.
  facEnergy({ querysbnhpm: call => ({ status: 0, sbnhpmdata: ranking(call, 'facid') }) });
  spaceEnergy({ querySpaceDeviceRank: call => ({ devicerankdata: ranking(call, 'sbid') }) });
  enFactory('ratio', utilisation);
};
