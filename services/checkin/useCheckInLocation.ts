import { useQuery } from '@tanstack/react-query';

import { ANY_LOCATION, isPermissionsGranted } from '~/core/device/promptRequestMultiplePermission';
import { useReturn } from '~/core/device/returns';
import { usePermissions } from '~/core/device/usePermissions';
import { queryRegeo } from '~/core/map/queries';
import { useCurrentPosition } from '~/core/map/useCurrentPosition';
import { useHandedParam, useNavigation } from '~/core/navigation/navigation';

import type { CheckInLocation } from './records';

const reason = {
  title: '需要定位和电话状态权限',
  message: '当前位置信息会记录到签到记录中，无定位将无法完成签到，另外需要获取电话状态用于基站定位',
  buttonPositive: '确定',
};
const bySatellites = { enableHighAccuracy: true, timeout: 30_000 };

const NO_ADDRESS = '未能获取位置详情，请在地址微调中选择有效地址';

/** Where the user checks in: at the place that they chose, else where the phone is. */
export function useCheckInLocation() {
  const { navigate, setParams } = useNavigation();
  const chosen = useHandedParam<CheckInLocation>('location');
  // It was near to where the user was before his pause.
  useReturn(() => chosen && setParams({ location: undefined }));
  const permissions = usePermissions(ANY_LOCATION, reason);
  const isPermitted = isPermissionsGranted(ANY_LOCATION, permissions.data);

  const locating = useCurrentPosition(isPermitted, bySatellites);
  const coords = locating.data?.coords;
  const position = coords && { latitude: coords.latitude, longitude: coords.longitude };
  const naming = useQuery(queryRegeo(position && [position.longitude, position.latitude]));
  const named = naming.data?.regeocode;
  const located = position && named && { ...position, address: named.formatted_address, city: named.addressComponent?.city ?? undefined };

  const location: CheckInLocation | undefined = chosen ?? located;
  const isLoading = locating.isFetching || naming.isFetching;
  const locateAgain = () => {
    if (!isLoading) void locating.refetch();
  };

  function describe() {
    if (location) return location.title || location.address;
    if (isLoading) return '定位中...';
    if (locating.isError) return `定位失败，${locating.error.message || '请重试'}`;
    if (position) return NO_ADDRESS;
    return isPermitted ? '' : '权限未授予';
  }

  return {
    location,
    text: describe(),
    /** Lets the user choose a place nearby, or does what is still needed for that. */
    adjust() {
      if (position) navigate('CheckInLocationAdjust', { location: position });
      else if (isPermitted) locateAgain();
      else void permissions.mutate();
    },
    /** For a check-in without a location: tries again where that helps, and gives the warning. */
    recover() {
      if (!isPermitted) return '请授予权限完成定位';
      if (position) return NO_ADDRESS;
      locateAgain();
      return '请等待定位结束';
    },
  };
}
