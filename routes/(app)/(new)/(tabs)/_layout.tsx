/*
 * Lays out the bottom tabs of the main screen, each with a plain and an active image. The middle
 * tab stands out by a larger icon without a label.
 */
import { bottomTabsLayout, renderTabBarImageIcon, tab } from '~/core/navigation/layouts';

export const unstable_settings = { initialRouteName: '(dashboard)' };

/**
 * Each pair gives the plain image first and the active one second. The paths are literals because
 * Metro resolves `require` when it bundles.
 */
const icons = {
  dashboard: renderTabBarImageIcon(require('~/new-app/main/img/ic_dashboard.png'), require('~/new-app/main/img/ic_dashboard_active.png')),
  monitor: renderTabBarImageIcon(require('~/new-app/main/img/ic_monitor.png'), require('~/new-app/main/img/ic_monitor_active.png')),
  entrypoints: renderTabBarImageIcon(
    require('~/new-app/main/img/ic_entrypoints.png'),
    require('~/new-app/main/img/ic_entrypoints_active.png'),
  ),
  workspace: renderTabBarImageIcon(require('~/new-app/main/img/ic_workspace.png'), require('~/new-app/main/img/ic_workspace_active.png')),
  mine: renderTabBarImageIcon(require('~/new-app/main/img/ic_mine.png'), require('~/new-app/main/img/ic_mine_active.png')),
};

/** `tabBarShowLabel` would take the labels of all tabs away while this one is chosen. */
const withoutLabel = { tabBarLabel: () => null, tabBarAccessibilityLabel: '应用中心', tabBarIconStyle: { height: 39 } };

/**
 * With `firstRoute`, going back from another tab leads to the first one declared, so `(dashboard)`
 * has to stay on top. In Entrypoints, `size: 34` comes after the spread props and so wins over the
 * bar's own size.
 */
const MainTabsLayout = bottomTabsLayout(
  {
    '(dashboard)': tab('看板', icons.dashboard, { headerShown: false }),
    '(monitor)': tab('监测', icons.monitor, { headerShown: false }),
    Entrypoints: tab('应用中心', props => icons.entrypoints({ ...props, size: 34 }), { headerShown: false, ...withoutLabel }),
    workspace: tab('工作台', icons.workspace),
    Mine: tab('我的', icons.mine, { headerShown: false }),
  },
  { backBehavior: 'firstRoute', headerLeft: undefined },
);

export default MainTabsLayout;
