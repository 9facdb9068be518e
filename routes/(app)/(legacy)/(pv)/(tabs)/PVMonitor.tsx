/*
 * Serves the PVMonitor screen as a tab route, wrapped by wrapTabsNavigation.
 */
import { wrapTabsNavigation } from '~/core/navigation/navigation';
import { PVMonitor } from '~/services/pv/monitor/PVMonitor';

export default wrapTabsNavigation(PVMonitor);
