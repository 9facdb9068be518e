/*
 * Stacks the dashboard screens without headers, on a transparent background that lets what lies
 * behind them show.
 */
import { stackLayout } from '~/core/navigation/layouts';

/**
 * Opening `station` by its address puts `index` beneath it.
 */
export const unstable_settings = { initialRouteName: 'index' };

const PVDashboardLayout = stackLayout({}, { headerShown: false, contentStyle: { backgroundColor: 'transparent' } });

export default PVDashboardLayout;
