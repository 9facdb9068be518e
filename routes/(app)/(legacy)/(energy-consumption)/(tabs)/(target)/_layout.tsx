/*
 * Lays out five target pages as scrolling top tabs.
 */
import { scrollingTabs, topTabsLayout } from '~/core/navigation/layouts';

export const unstable_settings = { initialRouteName: 'Product' };

/**
 * The label style follows the spread, so it replaces any that scrollingTabs holds.
 */
const TargetLayout = topTabsLayout(
  {
    Product: '单位产品',
    Production: '万元产值',
    PerCapita: '人均',
    PerArea: '单位面积',
    TeamAccess: '班组考核',
  },
  { ...scrollingTabs, tabBarLabelStyle: { marginHorizontal: 0 } },
);

export default TargetLayout;
