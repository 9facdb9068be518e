import { useCallback, useEffect } from 'react';

import { useAppState } from '~/core/device/appState';
import { checkPermission, requestPermission } from '~/core/device/permissions';
import { useAppDispatch } from '~/core/store/hooks';
import { reportCurrentLocation } from '~/core/store/locationMiddleware';

import { getCurrentPosition } from './getCurrentPosition';

const reason = { title: '需要定位权限', message: '获取位置信息以定位您与目标的距离并正确导航', buttonPositive: '确定' };
const options = { enableHighAccuracy: true, timeout: 30_000, maximumAge: 10_000 };

/** Tells the store where the phone is, at the start and each time the user comes back to the app. */
export function useReportPosition() {
  const dispatch = useAppDispatch();
  const report = useCallback(
    async (isAllowed: Promise<boolean>) => {
      try {
        if (!(await isAllowed)) return;
        const { coords } = await getCurrentPosition(options);
        dispatch(reportCurrentLocation(coords));
      } catch {
        // Without a position the screen shows no distances, and says no more about it.
      }
    },
    [dispatch],
  );
  useEffect(() => void report(requestPermission('ACCESS_FINE_LOCATION', reason)), [report]);
  // Users also come back from the system's question, which must not be asked again.
  useAppState(activity => {
    if (activity === 'active') void report(checkPermission('ACCESS_FINE_LOCATION').then(status => status === 'granted'));
  });
}
