import type { PositionOptions } from './position';

/** A browser weighs satellites and networks by itself. */
export const getPosition = (options: PositionOptions = {}) =>
  new Promise<GeolocationPosition>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(resolve, ({ message }) => reject(new Error(message)), options),
  );
