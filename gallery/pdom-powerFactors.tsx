/*
 * Shows the power factor card with one, two and three points. A card gets the abnormal colour as
 * soon as one of its points is unhealthy.
 */
import { ScrollView } from 'react-native';

import type { PowerFactorItem } from '~/new-app/features/pdom/endpoints';
import { colorOf, isPowerFactorUnhealthy } from '~/new-app/features/pdom/health';
import { PowerFactorGridCard } from '~/new-app/features/pdom/PowerFactorGridCard';

/**
 * Without `pft` the point has no reading, as in the third layout.
 */
const point = (customerId: string, meteringPoint: string, pft?: number): PowerFactorItem => ({ customerId, meteringPoint, pft });

/**
 * Lengths must differ, because the length is the card's React key.
 */
const layouts = [
  [point('3200118801', '1号进线', 0.96)],
  [point('3200118801', '1号进线', 0.95), point('3200118802', '2号进线', 0.85)],
  [point('3200118801', '1号进线', 0.984), point('', '临时用电'), point('3200118801', '2号进线', 0.9)],
];

export default function PowerFactors() {
  return (
    <ScrollView className="bg-muted" contentContainerClassName="gap-3 p-3">
      {layouts.map(items => (
        <PowerFactorGridCard key={items.length} items={items} color={colorOf(items.some(isPowerFactorUnhealthy) ? 'abnormal' : 'normal')} />
      ))}
    </ScrollView>
  );
}
