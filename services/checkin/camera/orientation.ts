import { useEffect, useState } from 'react';

import { watchAcceleration, type Acceleration } from '~/core/device/motion';

/** How the phone is held; its screen doesn't follow. */
export const DeviceOrientation = { PORTRAIT_UPSIDE: 0, LANDSCAPE_RIGHT: 1, PORTRAIT_UPSIDE_DOWN: 2, LANDSCAPE_LEFT: 3 } as const;
export type DeviceOrientation = (typeof DeviceOrientation)[keyof typeof DeviceOrientation];

/** How often something on the screen is turned clockwise by 90 degrees to look upright. */
export const quarterTurnsOf = (orientation: DeviceOrientation) => (4 - orientation) % 4;

/** How far the phone is turned clockwise, in degrees; nothing while it lies too flat to tell. */
function measureOrientation({ x, y, z }: Acceleration) {
  if (4 * (x * x + y * y) < z * z) return undefined;
  return (90 - Math.round(Math.atan2(-y, x) * 57.29577957855) + 360) % 360;
}

function getDeviceOrientation(angle: number | undefined): DeviceOrientation | undefined {
  if (angle === undefined) return undefined;
  if (angle <= 45 || angle > 315) return DeviceOrientation.PORTRAIT_UPSIDE;
  if (angle <= 135) return DeviceOrientation.LANDSCAPE_RIGHT;
  return angle <= 225 ? DeviceOrientation.PORTRAIT_UPSIDE_DOWN : DeviceOrientation.LANDSCAPE_LEFT;
}

/** Nothing before the first reading; without `enable` the last one stays. */
export function useDeviceOrientation({ interval = 800, enable = true } = {}) {
  const [orientation, setOrientation] = useState<DeviceOrientation>();
  useEffect(() => {
    if (!enable) return undefined;
    return watchAcceleration(interval, acceleration => setOrientation(getDeviceOrientation(measureOrientation(acceleration))));
  }, [interval, enable]);
  return orientation;
}
