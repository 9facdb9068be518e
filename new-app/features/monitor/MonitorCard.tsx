import { View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { Text } from '~/core/ui/Text';
import { DeviceCard, type CardValue, type DeviceCardProps } from '~/services/pv/DeviceCard';

import { valueUnitChange } from './valueUnitChange';

export const StateTag = ({ state, isGreen }: { state: string; isGreen: boolean }) => (
  <View
    className={cn('h-5 justify-center rounded border px-1.5', isGreen ? 'border-[#98D368] bg-[#F5FFE8]' : 'border-[#D9D9D9] bg-black/4')}
  >
    <Text className={cn('text-xs', isGreen ? 'text-[#5EB627]' : 'text-black/45')}>{state}</Text>
  </View>
);

export function energyValue(label: string, kWh: unknown): CardValue {
  const { value, unit } = valueUnitChange(kWh);
  return [label, value, unit];
}

const card = { marginTop: 12, marginHorizontal: 12, borderRadius: 12 };

export const MonitorCard = (props: DeviceCardProps) => <DeviceCard afterLabel="：" beforeUnit=" " missing="--" style={card} {...props} />;
