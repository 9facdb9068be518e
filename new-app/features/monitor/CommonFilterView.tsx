import { xor } from 'es-toolkit';
import { View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

export const DEVICE_STATES: readonly string[] = ['在线', '离线'];

interface CommonFilterViewProps {
  states: readonly string[];
  selected: readonly string[];
  onChange: (selected: string[]) => void;
}

/** A chip for each state that a list can be narrowed to. */
export const CommonFilterView = ({ states, selected, onChange }: CommonFilterViewProps) => (
  <View className="h-14 flex-row items-center gap-3 bg-white px-3">
    {states.map(state => {
      const checked = selected.includes(state);
      return (
        <Pressable
          key={state}
          role="checkbox"
          aria-checked={checked}
          onPress={() => onChange(xor(selected, [state]))}
          className={cn('h-8 flex-1 items-center justify-center rounded', checked ? 'bg-[#E8F8FF]' : 'bg-black/4')}
        >
          <Text className={cn('text-sm', checked ? 'text-std-blue' : 'text-black/45')}>{state}</Text>
        </Pressable>
      );
    })}
  </View>
);
