import { bottomTabsLayout, tab } from '~/core/navigation/layouts';

const EnergyConsumptionMainTab = bottomTabsLayout({
  Architecture: tab('首页', 'ios-home', { headerShadowVisible: false }),
  '(monitor)': tab('监测', 'ios-pulse'),
  'Architecture.EnergyConservation': tab('节能', 'ios-leaf'),
  '(analysis)': tab('分析', 'ios-stats'),
  'Architecture.Mine': tab('我的', 'ios-person', { headerTransparent: true, headerStyle: { backgroundColor: 'transparent' } }),
});

export default EnergyConsumptionMainTab;
