/*
 * Builds the main bottom tab bar from one table, whose keys name the tabs. The badge object given
 * to the drawn tabs uses the same key, alarm, so a renamed tab needs both changed. Back is set to
 * return to the first route, index.
 */
import { bottomTabsLayout, renderTabBarImageIcon, tab } from '~/core/navigation/layouts';
import { useAlarmCount } from '~/services/alarm/useAlarmCount';

const icons = {
  preview: renderTabBarImageIcon(require('./img/ic_preview_blank.png'), require('./img/ic_preview_fill.png')),
  todo: renderTabBarImageIcon(require('./img/ic_todo_blank.png'), require('./img/ic_todo_fill.png')),
  alarm: renderTabBarImageIcon(require('./img/ic_alarm_blank.png'), require('./img/ic_alarm_fill.png')),
  news: renderTabBarImageIcon(require('./img/ic_news_blank.png'), require('./img/ic_news_fill.png')),
  mine: renderTabBarImageIcon(require('./img/ic_mine_blank.png'), require('./img/ic_mine_fill.png')),
};

const Tabs = bottomTabsLayout(
  {
    // The home puts its own controls there once it has loaded.
    index: tab('首页', icons.preview, { headerTitle: '', headerShadowVisible: false }),
    todo: tab('待办', icons.todo),
    alarm: tab('报警', icons.alarm),
    news: tab('资讯', icons.news),
    mine: tab('我的', icons.mine, { headerShown: false }),
  },
  { backBehavior: 'firstRoute', headerLeft: undefined },
);

/** The legacy home and what stands beside it. */
export function MainTabsLayout() {
  const { data: alarms } = useAlarmCount();
  // A count of 0 becomes undefined just like a count that has not loaded, so no badge is asked for
  // in either case.
  return <Tabs badges={{ alarm: alarms || undefined }} />;
}
