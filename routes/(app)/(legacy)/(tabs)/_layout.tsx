import { bottomTabsLayout, tab } from '~/core/navigation/layouts';

const MainTabsLayout = bottomTabsLayout({
  index: tab('首页', 'ios-home'),
  todo: tab('待办', 'ios-list-box'),
  alarm: tab('报警', 'ios-notifications'),
  news: tab('资讯', 'ios-paper'),
  mine: tab('我的', 'ios-person', { headerShown: false }),
}, { backBehavior: 'firstRoute', headerLeft: undefined });

export default MainTabsLayout;
