import Geolocation, { type GeolocationResponse } from '@react-native-community/geolocation';

export interface PositionOptions {
  enableHighAccuracy?: boolean;
  /** In milliseconds, as the next. */
  timeout?: number;
  /** A position found so long ago will do. */
  maximumAge?: number;
}

/** Where the phone is, in GPS coordinates. It asks the system itself, since many phones here lack Google's services. */
export const getPosition = (options: PositionOptions = {}) =>
  new Promise<GeolocationResponse>((resolve, reject) =>
    Geolocation.getCurrentPosition(resolve, ({ message }) => reject(new Error(message)), options),
  );
