import { AppECharts } from '~/core/chart/AppECharts';
import type { ChartOption } from '~/core/chart/useChart';
import { Empty } from '~/core/kit/Empty';
import { useScreenOrientationLock } from '~/core/kit/orientationLockManager';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { useHandedParam } from '~/core/navigation/navigation';

/** A chart over the whole screen, which may be turned. The stack takes its title from the parameter `title`. */
export function BalanceBigChart() {
  useScreenOrientationLock('ALL');
  const option = useHandedParam<ChartOption>('option');
  return (
    <SafeAreaView style={{ flex: 1, backgroundColor: 'white' }}>
      {option ? <AppECharts option={option} /> : <Empty text="无数据" />}
    </SafeAreaView>
  );
}
