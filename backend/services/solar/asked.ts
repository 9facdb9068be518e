import { refuse, type Call } from '../../answer';
import { deviceUnder, type ClassName, type Equipment } from '../../world/equipment';
import { latestOf } from '../../world/readings';
import { stationsUnder, stationUnder } from '../../world/solarStations';

const NO_STATION = '电站不存在或无权查看';

export const askedStation = ({ user, number }: Call, name: string) => stationUnder(user.orgNo, number(name)) ?? refuse(NO_STATION);

/** The one that an argument names, or else all of the user's. */
export const askedStations = (call: Call, name: string) => (call.args[name] ? [askedStation(call, name)] : stationsUnder(call.user.orgNo));

/** That of `epowerid`, or else the first under `org`. */
export function askedEpower(call: Call): Equipment {
  if (call.args.epowerid) return askedStation(call, 'epowerid');
  const { orgNo } = call.user;
  return stationsUnder(String(call.args.org ?? orgNo)).find(({ id }) => stationUnder(orgNo, id)) ?? refuse(NO_STATION);
}

export function askedDevice({ user, number }: Call, name: string, className?: ClassName): Equipment {
  const device = deviceUnder(user.orgNo, number(name));
  return device && (!className || device.className === className) ? device : refuse('设备不存在或无权查看');
}

/** Figures travel as text, so that a night's 0 is not taken for a missing value. */
export const figureText = (value: number | undefined, decimals = 2) => value?.toFixed(decimals);

export const latestText = (device: Equipment, tag: string, decimals?: number) => figureText(latestOf(device, tag)?.[1], decimals);
