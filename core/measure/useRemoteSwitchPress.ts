import { handOver, useNavigation } from '~/core/navigation/navigation';
import { useAppStore } from '~/core/store/hooks';
import type { Id } from '~/core/store/resource/archive';

import type { MeasureItemPressEvent } from './DeviceMeasureProvider';
import { REMOTE_CONTROL_TAG, STATE_TAG } from './monitorMeasures';
import { selectDeviceMeasureConfig } from './selectors';

/** For `onMeasureItemPress`: the breaker's state of a device that can be switched from afar leads to the screen that does it. */
export function useRemoteSwitchPress(deviceId?: Id) {
  const { getState } = useAppStore();
  const { navigate } = useNavigation();
  return ({ item, preventDefault }: MeasureItemPressEvent) => {
    const canSwitch = selectDeviceMeasureConfig(getState(), deviceId)?.some(({ measureTag }) => measureTag === REMOTE_CONTROL_TAG);
    if (item.key !== STATE_TAG || !canSwitch) return;
    preventDefault();
    navigate('ElectricBreak', handOver({ deviceId: String(deviceId) }));
  };
}
