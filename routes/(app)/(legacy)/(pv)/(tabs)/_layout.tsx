import { bottomTabsLayout, tab } from '~/core/navigation/layouts';

const PVTabsLayout = bottomTabsLayout({
  HomePage: tab('概览', 'ios-home', { headerShadowVisible: false }),
  StationList: tab('电站列表', 'ios-list-box'),
  StationMap: tab('地图', 'ios-map'),
  StationHome: tab('概览', 'ios-home', { href: null }),
  StationChart: tab('图表', 'ios-stats', { href: null }),
  StationDevice: tab('设备', 'ios-cube', { href: null }),
  PVService: tab('服务', 'ios-apps'),
  PVMonitor: tab('监控', 'ios-desktop'),
});

export default PVTabsLayout;
