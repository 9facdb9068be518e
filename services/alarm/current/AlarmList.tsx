import type { FlashListProps } from '@shopify/flash-list';

import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';

import { Item, itemPropsOf } from '../Item';
import { toLegacyAlarm, type ListedAlarm } from '../legacyAlarm';

/** An alarm that has slipped from one page to the next stands in the list twice. */
function keysOf(alarms: readonly ListedAlarm[]) {
  const counts = new Map<unknown, number>();
  return alarms.map(({ soeid }) => {
    const count = counts.get(soeid) ?? 0;
    counts.set(soeid, count + 1);
    return `${soeid}@${count}`;
  });
}

/** Current alarms, each of which opens its detail. */
export function AlarmList(props: Omit<FlashListProps<ListedAlarm>, 'renderItem'>) {
  const { navigate } = useNavigation();
  const keys = keysOf(props.data ?? []);
  return (
    <VirtualList
      {...props}
      keyExtractor={(_alarm, index) => keys[index]!}
      renderItem={({ item, index }) => (
        <Item {...itemPropsOf(item)} indexSpacing={index} onPress={() => navigate('AlarmDetail', { alarm: toLegacyAlarm(item) })} />
      )}
    />
  );
}
