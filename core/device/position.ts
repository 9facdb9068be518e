import { Accuracy, getCurrentPositionAsync, getLastKnownPositionAsync } from 'expo-location';

export interface PositionOptions {
  enableHighAccuracy?: boolean;
  /** In milliseconds, as the next. */
  timeout?: number;
  /** A position found so long ago will do. */
  maximumAge?: number;
}

const PRECISE = 50;

const fail = (timeout: number) =>
  new Promise<never>((_, reject) => setTimeout(() => reject(new Error('No position within the time allowed')), timeout));

/** Where the phone is, in GPS coordinates. */
export async function getPosition({ enableHighAccuracy, timeout, maximumAge = 0 }: PositionOptions = {}) {
  const requiredAccuracy = enableHighAccuracy ? PRECISE : undefined;
  const known = maximumAge > 0 ? await getLastKnownPositionAsync({ maxAge: maximumAge, requiredAccuracy }) : null;
  if (known) return known;
  // The last one is for browsers, which else take a position of any age.
  const options = { accuracy: enableHighAccuracy ? Accuracy.High : Accuracy.Balanced, maximumAge };
  const found = getCurrentPositionAsync(options);
  return timeout ? Promise.race([found, fail(timeout)]) : found;
}
