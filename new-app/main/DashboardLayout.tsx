/*
 * Puts the two dashboards into guarded tabs over a band of colour. The transparent background
 * comes last in the tab bar's style so that it overrides the shared one, which could otherwise
 * hide the band.
 */
import { PDOMDashboard, PVDashboard } from './entrypoints';
import { GradientColorsProvider } from './GradientColors';
import { guardedTabsLayout } from './guardedTabsLayout';
import { primaryTabScreenOptions } from './topTabOptions';

const DashboardTabs = guardedTabsLayout(
  {
    'pdom/dashboard/index': { title: '配电运维', leadsTo: [PDOMDashboard] },
    'pv/dashboard': { title: '光伏运营', leadsTo: [PVDashboard] },
  },
  { ...primaryTabScreenOptions, tabBarStyle: [primaryTabScreenOptions.tabBarStyle, { backgroundColor: 'transparent' }] },
);

export const DashboardLayout = () => (
  <GradientColorsProvider>
    <DashboardTabs />
  </GradientColorsProvider>
);
