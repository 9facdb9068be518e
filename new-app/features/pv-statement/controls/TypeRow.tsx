import { View } from 'react-native';

import { SettleIncomeTypes, type SettleIncomeType } from '../kinds';
import { RadioButton } from './RadioButton';

export const TypeRow = ({ value, onChange }: { value: SettleIncomeType; onChange: (type: SettleIncomeType) => void }) => (
  <View className="flex-row gap-3">
    {SettleIncomeTypes.map(({ type, name }) => (
      <RadioButton key={type} className="flex-1" status={type === value ? 'active' : 'inactive'} onPress={() => onChange(type)}>
        {name}
      </RadioButton>
    ))}
  </View>
);
