import { useImperativeHandle, type ComponentProps, type Ref, type RefObject } from 'react';

import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { keysOf } from '~/new-app/features/alarm/queries';
import { useSeen } from '~/new-app/features/alarm/useSeen';

import { Item, itemPropsOf } from '../Item';
import { toLegacyAlarm, type ListedAlarm } from '../legacyAlarm';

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
  const keys = keysOf(data);
  const [seen, look] = useSeen(data);
  useImperativeHandle(ref, () => ({ seen, reread }));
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
