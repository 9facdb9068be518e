import { useImperativeHandle, type ComponentProps, type Ref, type RefObject } from 'react';

import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { useSeen } from '~/new-app/features/alarm/useSeen';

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

export interface AlarmsOnShow {
  seen: RefObject<readonly ListedAlarm[]>;
  /** Gives them as they are now. */
  reread: () => Promise<readonly ListedAlarm[]>;
}

type Props = Omit<ComponentProps<typeof VirtualList<ListedAlarm>>, 'ref' | 'renderItem'> &
  Pick<AlarmsOnShow, 'reread'> & { ref: Ref<AlarmsOnShow> };

/** Current alarms, each of which opens its detail. */
export function AlarmList({ ref, reread, onShow, ...props }: Props) {
  const { navigate } = useNavigation();
  const data = props.data ?? [];
  const [seen, look] = useSeen(data);
  useImperativeHandle(ref, () => ({ seen, reread }));
  const keys = keysOf(data);
  return (
    <VirtualList
      {...props}
      onShow={rows => {
        onShow?.(rows);
        look(rows);
      }}
      keyExtractor={(_alarm, index) => keys[index]!}
      renderItem={({ item, index }) => (
        <Item {...itemPropsOf(item)} indexSpacing={index} onPress={() => navigate('AlarmDetail', { alarm: toLegacyAlarm(item) })} />
      )}
    />
  );
}
