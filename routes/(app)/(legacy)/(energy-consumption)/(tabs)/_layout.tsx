/*
 * Builds the bottom tabs of this section: EnergyConsumption and Mine are single pages, and the
 * three route groups between them bring top tabs of their own.
 */
import { bottomTabsLayout, renderTabBarImageIcon, tab } from '~/core/navigation/layouts';
import home from '~/services/energy-consumption/img/ic_home_page.png';
import homeActive from '~/services/energy-consumption/img/ic_home_page_active.png';
import monitor from '~/services/energy-consumption/img/ic_monitor.png';
import monitorActive from '~/services/energy-consumption/img/ic_monitor_active.png';
import target from '~/services/energy-consumption/img/ic_target.png';
import targetActive from '~/services/energy-consumption/img/ic_target_active.png';
import user from '~/services/energy-consumption/img/ic_user.png';
import userActive from '~/services/energy-consumption/img/ic_user_active.png';

/**
 * A group keeps its parentheses in the key, because the router knows a nested layout by its
 * folder's name. The header of Mine is transparent and lies over the page, so the content there
 * begins beneath it.
 */
const EnergyConsumptionMainTab = bottomTabsLayout({
  EnergyConsumption: tab('综合', renderTabBarImageIcon(home, homeActive), { headerShadowVisible: false }),
  '(monitor)': tab('监测', renderTabBarImageIcon(monitor, monitorActive)),
  '(analysis)': tab('分析', renderTabBarImageIcon(monitor, monitorActive)),
  '(target)': tab('指标', renderTabBarImageIcon(target, targetActive)),
  Mine: tab('我的', renderTabBarImageIcon(user, userActive), { headerTransparent: true, headerStyle: { backgroundColor: 'transparent' } }),
});

export default EnergyConsumptionMainTab;
