import { topTabsLayout } from '~/core/navigation/layouts';

const PdomMonitorLayout = topTabsLayout({
  'monitor/index': '实时监控',
}, { hidden: ['wiring/index'] });

export default PdomMonitorLayout;
