import type { PowerFactorItem } from './endpoints';

export type Health = 'normal' | 'abnormal' | 'pending' | 'failed';

export const colorOf = (health: Health) => (health === 'abnormal' ? '#DE3202' : '#027BDE');

export const isPowerFactorUnhealthy = ({ pft }: PowerFactorItem) => pft != null && pft < 0.9;

/** What was wrong stays wrong when a refresh fails; that all was well is then no longer known. */
export function healthOf<Data>({ data, isError }: { data?: Data; isError: boolean }, isAbnormal?: (data: Data) => boolean): Health {
  if (data !== undefined && isAbnormal?.(data)) return 'abnormal';
  return isError ? 'failed' : data === undefined ? 'pending' : 'normal';
}

const GRAVEST_FIRST = ['abnormal', 'failed', 'pending'] as const;

/** All is well only when each part is known to be. */
export const verdictOf = (parts: readonly Health[]): Health => GRAVEST_FIRST.find(health => parts.includes(health)) ?? 'normal';
