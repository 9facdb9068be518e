import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { Image, View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { Text } from '~/core/ui/Text';

import type { RankItem } from './endpoints';

interface SortTableProps {
  /** In the order shown. */
  data?: readonly RankItem[];
  /** The worst come first. */
  descend: boolean;
  placeName: string;
  valueName: string;
  valueUnit: string;
  /** Shows each place as a badge. */
  badges?: boolean;
}

const OPACITIES = [1, 0.8, 0.6];
const badge = { position: 'absolute', width: 22, height: 22 } as const;

function SortLabel({ value, descend }: { value: number; descend: boolean }) {
  const isMedal = value <= 3;
  const source = isMedal ? require('./img/ic_sort.png') : require('./img/ic_sort_la.png');
  return (
    <View className="size-5.5 items-center justify-center">
      <Image source={source} tintColor={descend ? '#F3A128' : undefined} style={[badge, { opacity: OPACITIES[value - 1] }]} />
      <Text className={cn('text-xs', isMedal ? 'text-white' : 'text-black')}>{value}</Text>
    </View>
  );
}

function Line({ place, name, value, isHead }: { place: ReactNode; name: string; value: string; isHead?: boolean }) {
  const text = isHead ? 'text-xs text-black/45' : 'text-sm text-black/85';
  return (
    <View className="min-h-10 flex-row items-center py-1">
      <View className="flex-1 items-center">{typeof place === 'string' ? <Text className={text}>{place}</Text> : place}</View>
      <Text className={cn('flex-3', text)}>{name}</Text>
      <Text className={cn('flex-[1.3] pr-3 text-right', text)}>{value}</Text>
    </View>
  );
}

const band = { position: 'absolute', top: 0, width: '100%', height: 72 } as const;

export const SortTable = ({ data, descend, placeName, valueName, valueUnit, badges }: SortTableProps) => (
  <View className="overflow-hidden rounded-lg">
    <LinearGradient colors={[descend ? '#FFFAE8' : '#E8F8FF', '#FFFFFF']} style={band} />
    <Line isHead place={placeName} name="电站名称" value={valueName} />
    {data?.map(({ id, name, value }, at) => (
      <Line
        key={id}
        place={badges ? <SortLabel value={at + 1} descend={descend} /> : String(at + 1)}
        name={name}
        value={value ? `${value} ${valueUnit}` : ''}
      />
    ))}
  </View>
);
