import { groupBy } from 'es-toolkit';

import { DAY, HOUR, startOfDay } from '../clock';
import { addEquipment, equipment, type DeviceBlock, type Equipment } from '../equipment';
import { addEpisode } from '../plant/episodes';

declare module '../equipment' {
  interface Classes {
    ElectricalFireWarningDeviceDtu: true;
    KingdunFireWarningDevice: true;
    SiterwellFireWarningDevice: true;
  }
  interface Equipment {
    /** Only a device that watches for electrical fires has it. */
    readonly fire?: {
      devType: string;
      /** Where its terminal is reached. */
      sourceAddr: string;
      /** The meter code under which a user has registered it. */
      meterId?: string;
      /** The tag of a sensor that gives nothing. */
      brokenSensor?: string;
    };
  }
}

/** By the last two digits of a customer's number: how many of its feeders are watched. */
const watched: Record<string, number> = { '01': 25, '03': 8, '08': 12, '10': 4 };

/** Here one of them has lost its link, and one a sensor. */
const TROUBLED_CUSTOMER = '110001';
const [SILENT, BROKEN] = [8, 6];

/** They follow each other along the feeders. */
const kinds: [name: string, className: Equipment['className'], devType: string][] = [
  ['探测器', 'ElectricalFireWarningDeviceDtu', '10'],
  ['探测器', 'ElectricalFireWarningDeviceDtu', '20'],
  ['控制器', 'ElectricalFireWarningDeviceDtu', '30'],
  ['电弧探测器', 'ElectricalFireWarningDeviceDtu', '40'],
  ['监控器', 'KingdunFireWarningDevice', '10'],
  ['报警器', 'SiterwellFireWarningDevice', '10'],
];

function watch({ id, name, orgNo, capacity }: Equipment, at: number): void {
  const [kind, className, devType] = kinds[at % kinds.length]!;
  const isTroubled = orgNo === TROUBLED_CUSTOMER;
  const fire = { devType, sourceAddr: `0000${id}`, brokenSensor: isTroubled && at === BROKEN ? 'R2_T' : undefined };
  const asset = addEquipment({ name: name + kind, className, orgNo, parentId: id, watches: id, capacity, fire });
  if (isTroubled && at === SILENT) addEpisode(asset, { kind: 'lostLink', from: startOfDay() - 2 * DAY + 15 * HOUR });
}

export default {
  firstId: 21_500_000,
  equip() {
    const feeders = [...equipment().values()].filter(({ className, load }) => className === 'Bay' && load);
    for (const [orgNo, own] of Object.entries(groupBy(feeders, feeder => feeder.orgNo)))
      own.slice(0, watched[orgNo.slice(-2)] ?? 0).forEach(watch);
  },
} satisfies DeviceBlock;
