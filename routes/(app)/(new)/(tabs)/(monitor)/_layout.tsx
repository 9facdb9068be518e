import { primaryTabScreenOptions, topTabsLayout } from '~/core/navigation/layouts';

const MonitorLayout = topTabsLayout({
  pdom: '配电监测',
  'pv/monitor/index': '光伏监测',
}, primaryTabScreenOptions);

export default MonitorLayout;
