import { View } from 'react-native';

import { Text } from '~/core/ui/Text';

import type { FeeSelection } from './FeeAnalysis';

const joined = (parts: (string | null | undefined)[]) => parts.map(part => (part ? `-${part}` : '')).join('');

const Part = ({ children }: { children: string }) => (
  <Text numberOfLines={1} className="shrink text-lg font-semibold">
    {children}
  </Text>
);

/** On one line, where the organisation's name gives way first, then the account number, and only then the name of what is below them. */
export const SelectionTitle = ({ org, customer, point, bay }: FeeSelection) => (
  <View role="heading" className="flex-row">
    <Part>{org.orgName}</Part>
    <View className="max-w-[85%] shrink-0 flex-row">
      <Part>{joined([customer.customerId])}</Part>
      <View className="max-w-[85%] shrink-0">
        <Part>{joined([point?.meteringPoint, bay?.bayName])}</Part>
      </View>
    </View>
  </View>
);
