import Geolocation, { type GeolocationResponse } from '@react-native-community/geolocation';

import { delay } from '~/core/tools/basics';

import { checkPermission } from './permissions';

export interface PositionOptions {
  enableHighAccuracy?: boolean;
  /** In milliseconds, as the next. */
  timeout?: number;
  /** A position found so long ago will do; a minute unless given. */
  maximumAge?: number;
}

// Many phones here lack Google's services. Whoever wants a position has asked for the permission, and a rough one will do:
// the library would ask for more each time.
Geolocation.setRNConfiguration({ locationProvider: 'android', skipPermissionRequests: true });

const ask = (options: PositionOptions) =>
  new Promise<GeolocationResponse>((resolve, reject) =>
    Geolocation.getCurrentPosition(resolve, ({ message }) => reject(new Error(message)), options),
  );

/** Left to itself the library gives the last position that the phone remembers, be it yesterday's. */
const A_MINUTE = 60_000;

/** Satellites that have been silent for so long can't be received here, as indoors. */
const SILENCE = 15_000;

/** Where the phone is, in GPS coordinates. High accuracy means by satellites, if they are allowed and answer. */
export async function getPosition({ enableHighAccuracy, ...given }: PositionOptions = {}) {
  const options = { maximumAge: A_MINUTE, ...given };
  if (!enableHighAccuracy || (await checkPermission('ACCESS_FINE_LOCATION')) !== 'granted') return ask(options);
  const satellites = ask({ ...options, enableHighAccuracy });
  const network = ask(options).catch(() => satellites);
  const found = await Promise.race([satellites.catch(() => undefined), delay(SILENCE)]);
  return found ?? Promise.race([satellites.catch(() => network), network]);
}
