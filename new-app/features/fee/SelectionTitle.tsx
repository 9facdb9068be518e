import { View } from 'react-native';

import { Text } from '~/core/ui/Text';

import type { FeeSelection } from './FeeAnalysis';

/** On one line, where the organisation's name gives way to what is below it. */
export function SelectionTitle({ org, customer, point, bay }: FeeSelection) {
  const below = [customer.customerId, point?.meteringPoint, bay?.bayName].filter(Boolean);
  return (
    <View role="heading" className="flex-row">
      <Text numberOfLines={1} className="shrink text-lg font-semibold">
        {org.orgName}
      </Text>
      <Text numberOfLines={1} className="max-w-[85%] shrink-0 text-lg font-semibold">
        {below.map(part => `-${part}`).join('')}
      </Text>
    </View>
  );
}
