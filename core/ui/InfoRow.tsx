import { View } from 'react-native';

import { cn } from './cn';
import { ChevronRight } from './icons';
import { Pressable } from './Pressable';
import { SvgIcon } from './SvgIcon';
import { Text } from './Text';

export interface InfoRowProps {
  label: string;
  /** "-" stands for an absent or empty one. */
  value?: string | number | null;
  isAbnormal?: boolean;
  /** With it the row has a chevron. */
  onPress?: () => void;
  isSelected?: boolean;
  /** The last row of a card has no line below. */
  isLast?: boolean;
}

/** One fact on a card: its name on the left, its value on the right. */
export function InfoRow({ label, value, isAbnormal, onPress, isSelected, isLast }: InfoRowProps) {
  const tint = isSelected ? 'text-primary' : undefined;
  const content = (
    <View
      className={cn('min-h-11 flex-row items-center gap-2 py-2', !isLast && 'border-b', isSelected ? 'border-primary' : 'border-border')}
    >
      <Text className={cn('max-w-[60%] text-sm text-muted-foreground', tint)}>{label}</Text>
      <Text className={cn('min-w-0 flex-1 text-right text-sm', isAbnormal && 'text-destructive', tint)}>
        {value === '' ? '-' : (value ?? '-')}
      </Text>
      {onPress && <SvgIcon as={ChevronRight} className={cn('size-4 text-placeholder', tint)} />}
    </View>
  );
  if (!onPress) return <View className="px-3">{content}</View>;
  return (
    <Pressable aria-selected={isSelected} className={cn('px-3 active:bg-accent', isSelected && 'bg-primary/10')} onPress={onPress}>
      {content}
    </Pressable>
  );
}

export const InfoRows = ({ rows }: { rows: readonly InfoRowProps[] }) => (
  <View className="overflow-hidden rounded-xl bg-card">
    {rows.map((row, at) => (
      <InfoRow key={row.label} {...row} isLast={at === rows.length - 1} />
    ))}
  </View>
);
