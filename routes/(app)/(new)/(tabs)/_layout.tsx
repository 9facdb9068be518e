import { bottomTabsLayout, tab } from '~/core/navigation/layouts';

export const unstable_settings = { initialRouteName: '(dashboard)' };

const MainTabsLayout = bottomTabsLayout({
  '(dashboard)': tab('看板', 'ios-speedometer', { headerShown: false }),
  '(monitor)': tab('监测', 'ios-pulse', { headerShown: false }),
  Entrypoints: tab('应用中心', 'ios-apps', { headerShown: false, tabBarShowLabel: false }),
  workspace: tab('工作台', 'ios-briefcase'),
  Mine: tab('我的', 'ios-person', { headerShown: false }),
}, { backBehavior: 'firstRoute', headerLeft: undefined });

export default MainTabsLayout;
