import { bottomTabsLayout, tab } from '~/core/navigation/layouts';

const EnergyConsumptionMainTab = bottomTabsLayout({
  EnergyConsumption: tab('综合', 'ios-home', { headerShadowVisible: false }),
  '(monitor)': tab('监测', 'ios-pulse'),
  '(analysis)': tab('分析', 'ios-stats'),
  '(target)': tab('指标', 'ios-speedometer'),
  Mine: tab('我的', 'ios-person', { headerTransparent: true, headerStyle: { backgroundColor: 'transparent' } }),
});

export default EnergyConsumptionMainTab;
