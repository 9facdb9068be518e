/*
 * Lets the user pick one station in a bottom sheet, with a filter by name. The list is requested
 * as a whole and narrowed on the device, so typing sends nothing. A tap on a row goes up to the
 * dialog, which asks its owner to close the sheet and then hands on the station. Whether the sheet
 * is open belongs to the owner; the dialog only reports the wish to change it.
 */
import { useState } from 'react';
import { TextInput, View } from 'react-native';

import { Empty } from '~/core/kit/Empty';
import { useRequest } from '~/core/query/useRequest';
import * as BottomSheet from '~/core/ui/BottomSheet';
import { cn } from '~/core/ui/cn';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import { getStations, type SimpleEpowerSystem } from './endpoints';

interface StationSelectProps {
  /** The id of the station that is highlighted. */
  initialSelected?: string;
  /**
   * Gets the whole station, not just its id, and is called for the highlighted one as well.
   */
  onSelectChange: (station: SimpleEpowerSystem) => void;
}

function StationSelectPage({ initialSelected, onSelectChange }: StationSelectProps) {
  const { data, error, isValidating, mutate } = useRequest(getStations);
  // The filter trims this text and looks for it anywhere in the name, with regard to case. An
  // empty text is part of any name, so the full list shows.
  const [text, setText] = useState('');
  // Handed to `Empty` only once a reply is there. Before that it gets no text but `mutate`, so
  // that a failed request can be repeated.
  const emptyText = text ? '没有符合的电站' : '没有电站数据';
  return (
    <>
      <View className="mx-3 mb-2 h-9 flex-row items-center rounded-full bg-black/4">
        <TextInput
          placeholder="输入名称过滤"
          placeholderTextColor="#BFBFBF"
          value={text}
          onChangeText={setText}
          className="h-full min-w-0 flex-1 px-4 py-0 text-sm text-foreground outline-none"
        />
        <View className="h-4 w-px bg-black/15" />
        <BottomSheet.Close className="h-full justify-center px-4">
          <Text className="text-sm text-brand">取消</Text>
        </BottomSheet.Close>
      </View>
      <BottomSheet.FlatList
        data={data?.filter(({ name }) => name.includes(text.trim()))}
        keyExtractor={({ id }: SimpleEpowerSystem) => id}
        keyboardShouldPersistTaps="handled"
        renderItem={({ item }: { item: SimpleEpowerSystem }) => {
          // Follows the id from the owner, so the mark moves when a new id comes in and not at the
          // tap itself.
          const checked = item.id === initialSelected;
          return (
            <Pressable
              role="radio"
              aria-checked={checked}
              onPress={() => onSelectChange(item)}
              className={cn('px-5 py-3.5', checked && 'bg-[#EBF5FD]')}
            >
              <Text className={checked ? 'text-std-blue' : 'text-black/85'}>{item.name}</Text>
            </Pressable>
          );
        }}
        ListEmptyComponent={<Empty loading={isValidating} error={error} onRetry={data ? undefined : mutate} text={data && emptyText} />}
      />
    </>
  );
}

interface StationSelectDialogProps extends StationSelectProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/** It closes before it hands on a pick. */
export const StationSelectDialog = ({ open, onOpenChange, initialSelected, onSelectChange }: StationSelectDialogProps) => (
  <BottomSheet.Root open={open} onOpenChange={onOpenChange} snapPoints="80%">
    <BottomSheet.Content>
      <StationSelectPage
        initialSelected={initialSelected}
        onSelectChange={station => {
          // The `open` tested below is that of the render which made this handler, so this call
          // does not spoil the first tap. Once the owner has set it to false, the next render's
          // handler lets further taps close the sheet again but pick nothing.
          onOpenChange(false);
          // The sheet can still be tapped while it slides away.
          if (open) onSelectChange(station);
        }}
      />
    </BottomSheet.Content>
  </BottomSheet.Root>
);
