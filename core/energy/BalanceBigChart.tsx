import { Stack } from 'expo-router';

import { AppECharts } from '~/core/chart/AppECharts';
import type { ChartOption } from '~/core/chart/useChart';
import { useReturn } from '~/core/device/returns';
import { Empty } from '~/core/kit/Empty';
import { useScreenOrientationLock } from '~/core/kit/orientationLockManager';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { useHandedParam, useNavigationParam } from '~/core/navigation/navigation';
import { useClose } from '~/core/navigation/useClose';

/** A chart over the whole screen, which may be turned. */
export function BalanceBigChart() {
  useScreenOrientationLock('ALL');
  const title = useNavigationParam('title') ?? '';
  const option = useHandedParam<ChartOption>('option');
  // It was drawn before a pause, and says nothing of when. The screen beneath has what is true now.
  useReturn(useClose());
  return (
    <SafeAreaView style={{ flex: 1, backgroundColor: 'white' }}>
      <Stack.Screen options={{ title }} />
      {option ? <AppECharts option={option} /> : <Empty text="无数据" />}
    </SafeAreaView>
  );
}
