import { DAY, HOUR } from '../clock';
import type { DeviceBlock } from '../equipment';
import { addEpisode } from '../plant/episodes';
import { lastCleanings } from '../pvOrders/cleaningPlan';

/** No devices: the dust that the demo's cleanings have washed off. */
export default {
  firstId: 23_900_000,
  equip() {
    for (const { station, day } of lastCleanings())
      addEpisode(station, { kind: 'dust', level: 0.92, from: day - 12 * DAY, to: day + 10 * HOUR });
  },
} satisfies DeviceBlock;
