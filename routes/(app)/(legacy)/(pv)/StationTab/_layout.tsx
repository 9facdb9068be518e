import { bottomTabsLayout, tab } from '~/core/navigation/layouts';

const StationTabLayout = bottomTabsLayout(
  {
    StationHome: tab('概览', 'ios-home'),
    StationChart: tab('图表', 'ios-stats'),
    StationDevice: tab('设备', 'ios-cube'),
    StationProfit: tab('收益', 'ios-cash'),
  },
  { headerShown: false },
);

export default StationTabLayout;
