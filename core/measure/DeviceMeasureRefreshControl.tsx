import { CustomRefreshControl, type CustomRefreshControlProps } from '~/core/kit/CustomRefreshControl';
import { useAppSelector } from '~/core/store/hooks';

import { useDeviceMeasureContext } from './DeviceMeasureProvider';
import { getMonitorLoad } from './selectors';

/** A pull loads the provider's device anew. */
export function DeviceMeasureRefreshControl(props: CustomRefreshControlProps) {
  const { deviceId, refresh } = useDeviceMeasureContext();
  const { isRequesting = false, lastRequestFail } = useAppSelector(state => getMonitorLoad(state, deviceId)) ?? {};
  return (
    <CustomRefreshControl enabled={deviceId !== undefined} loading={isRequesting} error={lastRequestFail} onRefresh={refresh} {...props} />
  );
}
