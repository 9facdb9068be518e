import { scrollingTabs, topTabsLayout } from '~/core/navigation/layouts';

export const unstable_settings = { initialRouteName: 'Product' };

const MonitorLayout = topTabsLayout(
  {
    Product: '单位产品',
    Production: '万元产值',
    PerCapita: '人均',
    PerArea: '单位面积',
    TeamAccess: '班组考核',
  },
  scrollingTabs,
);

export default MonitorLayout;
