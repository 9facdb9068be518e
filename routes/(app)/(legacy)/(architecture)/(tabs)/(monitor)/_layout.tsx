/*
 * Pairs the energy usage and running monitor pages as top tabs.
 */
import { topTabsLayout } from '~/core/navigation/layouts';

const MonitorLayout = topTabsLayout({
  EnergyUsageView: '用能查询',
  RunningMonitor: '运行监测',
});

export default MonitorLayout;
