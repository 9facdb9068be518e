import { memoize } from 'es-toolkit';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { DAY, FIRST_DAY, formatTime } from './clock';
import { childrenOf, deviceUnder, equipmentOf, type ClassName, type Equipment } from './equipment';
import { placeOf } from './places';
import { isRunning, lostLinkAt } from './plant/links';
import { seeded } from './seeded';

/** The PV stations of an organisation and of those under it. */
export const stationsUnder = (orgNo: string) => equipmentOf(orgNo, 'EpowerSystem');

export function stationUnder(orgNo: string, id: number): Equipment | undefined {
  const device = deviceUnder(orgNo, id);
  return device?.className === 'EpowerSystem' ? device : undefined;
}

/** A station's devices of one class, however deep they hang. */
export const partsOf = ({ id }: Equipment, className: ClassName): Equipment[] =>
  childrenOf(id).flatMap(child => (child.className === className ? [child] : partsOf(child, className)));

export const inverterStateOf = (inverter: Equipment) => (isRunning(inverter) ? '在线' : '离线');

export function stateOf(station: Equipment) {
  const running = partsOf(station, 'Inverter').map(inverter => isRunning(inverter));
  if (!running.includes(false)) return '在线';
  return running.includes(true) ? '部分离线' : '离线';
}

/** A collector is also its station's gateway. */
export const wasActivated = (collector: Equipment) => !lostLinkAt(collector, FIRST_DAY);

/** As "2022-12-09". Most stations were connected in the last weeks before the demo's first day. */
export const connectionDateOf = ({ id, since }: Equipment) =>
  formatTime(since ?? FIRST_DAY - seeded(id).between(1, 40) * DAY, 'YYYY-MM-DD');

export const placeOfStation = ({ orgNo, sketchy }: Equipment) => (sketchy ? undefined : placeOf(orgNo));

const roof = memoize((number: number) => readFileSync(join(__dirname, '..', 'pictures', 'stations', `roof${number}.jpg`), 'base64'));

/** A JPEG as Base64; empty for a station without one. */
export const pictureOf = ({ orgNo, sketchy }: Equipment) => (sketchy ? '' : roof(Math.floor(Number(orgNo) / 2) % 3));

/** In 元 for each kWh generated. Not every district pays one. */
export function subsidiesOf({ orgNo }: Equipment) {
  const city = seeded(Number(orgNo.slice(0, 2))).pick([0.02, 0.03, 0.05]);
  return { national: 0.08, provincial: 0.05, city, regional: seeded(Number(orgNo)).pick([0, 0.01, 0.02]) };
}

const makers = [
  ['曦和电源有限公司', 'XH'],
  ['晖远新能源有限公司', 'HY'],
  ['启曜电气有限公司', 'QY'],
] as const;

/** What is written on an inverter. All of a station come from one maker. */
export function plateOf({ id, orgNo, capacity = 0 }: Equipment) {
  const [maker, brand] = seeded(Number(orgNo)).pick(makers);
  return { maker, model: `${brand}-${capacity}KT`, serialNumber: `${brand}22${seeded(id).between(10_000_000, 99_999_999)}` };
}
