import { useWindowDimensions, View } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { shorten } from '~/core/figure/shorten';

import { cn } from '../cn';
import { X } from '../icons';
import { Pressable } from '../Pressable';
import { SvgIcon } from '../SvgIcon';
import { Text } from '../Text';
import { idsOf, unchoose, type FilterSection, type FilterValue } from './filter';

export interface FilterSelectedItemsProps {
  value: FilterValue;
  sections: FilterSection[];
  /** Gets the value without the item whose cross was pressed. */
  onClear: (section: string, id: string, value: FilterValue) => void;
  className?: string;
}

/** Of the window: the page's edges and what else lies beside a name. */
const BESIDE_NAME = 64;

/** What a list is filtered by, each with a way to drop it. */
export function FilterSelectedItems({ value, sections, onClear, className }: FilterSelectedItemsProps) {
  const chips = Object.entries(value).flatMap(([key, choice]) => {
    const items = sections.find(section => section.key === key)?.data ?? [];
    return idsOf(choice).flatMap(id => {
      const item = items.find(known => known.id === id);
      return item ? [{ key, id, name: item.name, rest: { ...value, [key]: unchoose(choice, id) } }] : [];
    });
  });
  const letters = (useWindowDimensions().width - BESIDE_NAME) / 14;
  // The neighbour of what is dropped comes under the finger.
  useSceneChange(chips.length);
  if (chips.length === 0) return null;
  return (
    <View className={cn('flex-row flex-wrap gap-2', className)}>
      {chips.map(({ key, id, name, rest }) => (
        <View key={`${key}-${id}`} className="max-w-full flex-row items-center gap-2 rounded-md bg-background px-2.5 py-1.5">
          <Text numberOfLines={1} className="shrink text-sm">
            {shorten(name, letters)}
          </Text>
          <Pressable aria-label={`移除${name}`} hitSlop={8} onPress={() => onClear(key, id, rest)}>
            <SvgIcon as={X} width={12} height={12} className="size-3 text-muted-foreground" />
          </Pressable>
        </View>
      ))}
    </View>
  );
}
