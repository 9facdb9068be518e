/*
 * Builds the bottom tabs of this section. Two of the five are route groups that bring top tabs of
 * their own, while the other three are single pages.
 */
import { bottomTabsLayout, renderTabBarImageIcon, tab } from '~/core/navigation/layouts';
import analysis from '~/services/architecture/img/ic_analysis.png';
import analysisActive from '~/services/architecture/img/ic_analysis_active.png';
import conservation from '~/services/architecture/img/ic_energy_conservation.png';
import conservationActive from '~/services/architecture/img/ic_energy_conservation_active.png';
import home from '~/services/architecture/img/ic_home.png';
import homeActive from '~/services/architecture/img/ic_home_active.png';
import mine from '~/services/architecture/img/ic_mine.png';
import mineActive from '~/services/architecture/img/ic_mine_active.png';
import monitor from '~/services/architecture/img/ic_monitor.png';
import monitorActive from '~/services/architecture/img/ic_monitor_active.png';

/**
 * Names in parentheses are route groups, so those tabs open a nested layout. The third argument of
 * tab adjusts the header of one tab: Architecture drops the shadow, and Architecture.Mine has a
 * transparent header that lies over the page, so its content begins beneath it.
 */
const EnergyConsumptionMainTab = bottomTabsLayout({
  Architecture: tab('首页', renderTabBarImageIcon(home, homeActive), { headerShadowVisible: false }),
  '(monitor)': tab('监测', renderTabBarImageIcon(monitor, monitorActive)),
  'Architecture.EnergyConservation': tab('节能', renderTabBarImageIcon(conservation, conservationActive)),
  '(analysis)': tab('分析', renderTabBarImageIcon(analysis, analysisActive)),
  'Architecture.Mine': tab('我的', renderTabBarImageIcon(mine, mineActive), {
    headerTransparent: true,
    headerStyle: { backgroundColor: 'transparent' },
  }),
});

export default EnergyConsumptionMainTab;
