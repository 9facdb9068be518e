import { minBy } from 'es-toolkit';

import { equipment, type Equipment } from '../equipment';
import { isLive } from './breakers';
import { episodeAt } from './episodes';
import { supplyOf } from './wiring';

/** The episode that keeps a device from reporting: its own, or that of the concentrator it hangs on. */
export function lostLinkAt(device: Equipment, time: number) {
  const above = equipment().get(device.parentId ?? 0);
  const way = above?.className === 'COMMTERM' ? [device, above] : [device];
  const lost = way.flatMap(item => episodeAt(item, 'lostLink', time) ?? []);
  return minBy(lost, ({ from }) => from);
}

export const isOnline = (device: Equipment, time = Date.now()) => !lostLinkAt(device, time);

/** Whether an inverter would yield if the sun shone. */
export const isRunning = (device: Equipment, time = Date.now()) =>
  isLive(device, time) && !supplyOf(device).some(carrier => episodeAt(carrier, 'stoppedInverter', time));
