import { equipment, type Equipment } from '../equipment';
import type { LoadKind } from './profiles';

declare module '../equipment' {
  interface Equipment {
    /** It draws power of its own, up to its `capacity` and with this kind's day. */
    readonly load?: LoadKind;
    /** It carries nothing itself, but shows or switches the current of that device: as a breaker or a meter does for its bay. */
    readonly watches?: number;
    /** When it went into service, if later than the demo's first day. */
    readonly since?: number;
  }
}

/** The device whose current this one shows: the one it watches, or else itself. */
export function carrierOf(device: Equipment): Equipment {
  const watched = equipment().get(device.watches ?? 0);
  return watched ? carrierOf(watched) : device;
}

/** The way that a device's power comes, backwards: from its carrier up to the incoming bay. */
export function supplyOf(device: Equipment): Equipment[] {
  const carrier = carrierOf(device);
  const supplier = equipment().get(carrier.fedBy ?? 0);
  return [carrier, ...(supplier ? supplyOf(supplier) : [])];
}

export const generates = ({ className }: Equipment) => className === 'EpowerSystem' || className === 'Inverter';
