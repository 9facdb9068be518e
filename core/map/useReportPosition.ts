import { useEffect } from 'react';

import { useAppState } from '~/core/device/appState';
import { ANY_LOCATION, isPermissionsGranted } from '~/core/device/promptRequestMultiplePermission';
import { usePermissions } from '~/core/device/usePermissions';
import { useAppDispatch } from '~/core/store/hooks';
import { reportCurrentLocation } from '~/core/store/locationMiddleware';
import { useFunc } from '~/core/tools/reactHooks';

import { getCurrentPosition } from './getCurrentPosition';

const reason = { title: '需要定位权限', message: '获取位置信息以定位您与目标的距离并正确导航', buttonPositive: '确定' };
const options = { enableHighAccuracy: true, timeout: 30_000, maximumAge: 10_000 };

/** Tells the store where the phone is, as soon as it may and each time the user comes back to the app. */
export function useReportPosition() {
  const dispatch = useAppDispatch();
  const isPermitted = isPermissionsGranted(ANY_LOCATION, usePermissions(ANY_LOCATION, reason).data);
  const report = useFunc(async () => {
    if (!isPermitted) return;
    try {
      const { coords } = await getCurrentPosition(options);
      dispatch(reportCurrentLocation(coords));
    } catch {
      // Without a position the screen shows no distances, and says no more about it.
    }
  });
  useEffect(() => void report(), [isPermitted, report]);
  useAppState(activity => {
    if (activity === 'active') void report();
  });
}
