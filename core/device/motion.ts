import { DeviceMotion } from 'expo-sensors';

/** Along the screen's width, its height and out of it; gravity is part of it, and points to the ground. */
export interface Acceleration {
  x: number;
  y: number;
  z: number;
}

/** Tells every so many milliseconds how the phone is held, until the returned function is called. */
export function watchAcceleration(interval: number, listener: (acceleration: Acceleration) => void): () => void {
  DeviceMotion.setUpdateInterval(interval);
  const subscription = DeviceMotion.addListener(({ accelerationIncludingGravity }) => {
    if (accelerationIncludingGravity) listener(accelerationIncludingGravity);
  });
  return () => subscription.remove();
}
