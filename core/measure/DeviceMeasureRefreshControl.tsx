import { CustomRefreshControl, type CustomRefreshControlProps } from '~/core/kit/CustomRefreshControl';
import { useAppSelector } from '~/core/store/hooks';

import { useDeviceMeasureContext } from './DeviceMeasureProvider';
import { selectDeviceMonitorRequesting } from './selectors';

/** A pull loads the provider's device anew. */
export function DeviceMeasureRefreshControl(props: CustomRefreshControlProps) {
  const { deviceId, refresh } = useDeviceMeasureContext();
  const loading = useAppSelector(state => !!selectDeviceMonitorRequesting(state, deviceId));
  return <CustomRefreshControl enabled={deviceId !== undefined} loading={loading} onRefresh={refresh} {...props} />;
}
