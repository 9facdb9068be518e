import { DAY, startOfDay } from '../clock';
import { TOP_ORG } from '../organisations';
import { stationsUnder } from '../solarStations';

/**
 * Each station's last cleaning, on which its orders and its yield agree. Every third is long enough ago to be accepted.
 * The stations whose dust is a lasting trouble of the simulation still wait for theirs.
 */
export const lastCleanings = () =>
  stationsUnder(TOP_ORG)
    .filter(({ orgNo }) => !orgNo.endsWith('05'))
    .map((station, at) => {
      const isAccepted = at % 3 === 2;
      return { station, isAccepted, day: startOfDay() - ((isAccepted ? 30 : 8) + (at % 4)) * DAY };
    });
