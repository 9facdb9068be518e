import { call } from '~/core/api/call';
import type { LngLat } from '~/core/device/coordinate';
import { getPosition, type PositionOptions } from '~/core/device/position';

import { convertCoordinate } from './endpoints';

/** A phone that lies still asks the provider but once. */
let last: { source: LngLat; target: LngLat } | undefined;

async function toMapCoordinate(source: LngLat) {
  if (last?.source[0] === source[0] && last.source[1] === source[1]) return last.target;
  const [target] = (await call(convertCoordinate, { locations: [source], coordsys: 'gps' })) as [LngLat];
  last = { source, target };
  return target;
}

/** Where the phone is, in the map provider's coordinates. */
export async function getCurrentPosition(options?: PositionOptions) {
  const position = await getPosition(options);
  const { coords } = position;
  const [longitude, latitude] = await toMapCoordinate([coords.longitude, coords.latitude]);
  return { ...position, coords: { ...coords, latitude, longitude } };
}
