/*
 * Draws the power factors of metering points as gauges under their accounts. The same accountOf
 * both finds the accounts and sorts the items into blocks, so each item lands in exactly one. The
 * caller gives the card's colour, while a gauge takes its own from its item.
 */
import { uniq } from 'es-toolkit';
import { View } from 'react-native';

import { formatNumber } from '~/core/ui/formatNumber';
import { Text } from '~/core/ui/Text';

import { Gauge, GaugeCard, HalfWidth } from './cards';
import type { PowerFactorItem } from './endpoints';
import { colorOf, isPowerFactorUnhealthy } from './health';

/**
 * The gauge wants a percentage and the text keeps the fraction: 0.95 fills 95. A missing factor
 * leaves the gauge empty, in the normal colour, with "-".
 */
const PowerFactor = ({ item }: { item: PowerFactorItem }) => (
  <View>
    <Gauge
      percentage={(item.pft ?? 0) * 100}
      color={colorOf(isPowerFactorUnhealthy(item) ? 'abnormal' : 'normal')}
      text={formatNumber(item.pft) ?? '-'}
      caption="功率因数"
    />
    <Text className="text-center text-xs text-muted-foreground">{`计量点：${item.meteringPoint ?? '-'}`}</Text>
  </View>
);

/**
 * Null and undefined give the same key, so points without an account form one group.
 */
const accountOf = ({ customerId }: PowerFactorItem) => customerId ?? '';

const AccountLabel = ({ account }: { account: string }) => (
  <Text className="text-sm text-muted-foreground">{`户号: ${account || '-'}`}</Text>
);

/**
 * Points may lack both an account and a name, so only the index can serve as key.
 */
const Gauges = ({ items }: { items: readonly PowerFactorItem[] }) => (
  <View className="flex-row flex-wrap gap-y-3">
    {items.map((item, at) => (
      <View key={at} className="w-1/2">
        <PowerFactor item={item} />
      </View>
    ))}
  </View>
);

/** A customer's metering points: one alone, two of two accounts side by side, or else account by account. */
export function PowerFactorGridCard({ items, color }: { items: readonly PowerFactorItem[]; color: string }) {
  const card = { title: '功率因数', color };
  const accounts = uniq(items.map(accountOf));
  if (items.length === 1) {
    return (
      <HalfWidth>
        <GaugeCard {...card}>
          <PowerFactor item={items[0]!} />
        </GaugeCard>
      </HalfWidth>
    );
  }
  // Two items share one block, whose labels stand in the order of the gauges below. Otherwise
  // accounts follow their first appearance: items of A, B, A give a block of A with two gauges,
  // then one of B.
  const blocks = items.length === 2 ? [accounts] : accounts.map(account => [account]);
  return (
    <GaugeCard {...card}>
      <View className="gap-4">
        {blocks.map(sideBySide => (
          <View key={sideBySide.join()} className="gap-2">
            <View className="flex-row">
              {sideBySide.map(account => (
                <View key={account} className="flex-1">
                  <AccountLabel account={account} />
                </View>
              ))}
            </View>
            <Gauges items={items.filter(item => sideBySide.includes(accountOf(item)))} />
          </View>
        ))}
      </View>
    </GaugeCard>
  );
}
