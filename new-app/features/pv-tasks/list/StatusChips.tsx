import { View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { Pressable } from '~/core/ui/Pressable';
import { Skeleton } from '~/core/ui/Skeleton';
import { Text } from '~/core/ui/Text';

import type { Chip } from './ListKind';

interface StatusChipsProps {
  chips?: Chip[];
  countGap: string;
  value?: string;
  onChange: (status?: string) => void;
}

export const StatusChips = ({ chips, countGap, value, onChange }: StatusChipsProps) => (
  <View role="tablist" className="flex-row gap-2">
    {chips
      ? chips.map(({ label, status, count }) => (
          <Pressable
            key={status ?? label}
            role="tab"
            aria-selected={status === value}
            className={cn('h-9 flex-1 items-center justify-center rounded-md', status === value ? 'bg-[#E8F8FF]' : 'bg-muted')}
            onPress={() => onChange(status)}
          >
            <Text className={cn('text-sm', status === value ? 'text-primary' : 'text-muted-foreground')}>
              {count == null ? label : `${label}${countGap}(${count})`}
            </Text>
          </Pressable>
        ))
      : [0, 1, 2].map(place => <Skeleton key={place} className="h-9 flex-1" />)}
  </View>
);
