import type { FlashListProps } from '@shopify/flash-list';

import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { rowKeyOf } from '~/new-app/features/alarm/alarmRecord';

import { Item, itemPropsOf } from '../Item';
import { toLegacyAlarm, type ListedAlarm } from '../legacyAlarm';

/** Current alarms, each of which opens its detail. */
export function AlarmList(props: Omit<FlashListProps<ListedAlarm>, 'renderItem'>) {
  const { navigate } = useNavigation();
  return (
    <VirtualList
      {...props}
      keyExtractor={({ soeid }, index) => rowKeyOf(soeid, index)}
      renderItem={({ item, index }) => (
        <Item {...itemPropsOf(item)} indexSpacing={index} onPress={() => navigate('AlarmDetail', { alarm: toLegacyAlarm(item) })} />
      )}
    />
  );
}
