/*
 * Lays out the electricity, water and gas monitors as top tabs, electricity first.
 */
import { topTabsLayout } from '~/core/navigation/layouts';

export const unstable_settings = { initialRouteName: 'ElecMonitor' };

const MonitorLayout = topTabsLayout({
  ElecMonitor: '用电监测',
  WaterMonitor: '用水监测',
  GasMonitor: '用气监测',
});

export default MonitorLayout;
