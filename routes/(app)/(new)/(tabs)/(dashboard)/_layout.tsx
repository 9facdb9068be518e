import { primaryTabScreenOptions, topTabsLayout } from '~/core/navigation/layouts';

const DashboardLayout = topTabsLayout({
  'pdom/dashboard/index': '配电运维',
  'pv/dashboard': '光伏运营',
}, primaryTabScreenOptions);

export default DashboardLayout;
