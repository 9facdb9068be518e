import { useCallback, useEffect } from 'react';

import { useAppState } from '~/core/device/appState';
import { requestPermission } from '~/core/device/permissions';
import { useAppDispatch } from '~/core/store/hooks';
import { reportCurrentLocation } from '~/core/store/locationMiddleware';

import { getCurrentPosition } from './getCurrentPosition';

const reason = { title: '需要定位权限', message: '获取位置信息以定位您与目标的距离并正确导航', buttonPositive: '确定' };
const options = { enableHighAccuracy: true, timeout: 30_000, maximumAge: 10_000 };

/** Tells the store where the phone is, at the start and each time the user comes back to the app. */
export function useReportPosition() {
  const dispatch = useAppDispatch();
  const report = useCallback(async () => {
    if (!(await requestPermission('ACCESS_FINE_LOCATION', reason))) return;
    const { coords } = await getCurrentPosition(options);
    dispatch(reportCurrentLocation(coords));
  }, [dispatch]);
  // Without a position the screen shows no distances, and says no more about it.
  const tryReport = useCallback(() => void report().catch(() => {}), [report]);

  useEffect(tryReport, [tryReport]);
  useAppState(activity => activity === 'active' && tryReport());
}
