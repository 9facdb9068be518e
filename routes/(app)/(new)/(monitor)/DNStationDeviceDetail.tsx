/*
 * Serves the DNStationDeviceDetail screen as a stack route, wrapped by wrapStackNavigation.
 */
import { wrapStackNavigation } from '~/core/navigation/navigation';
import { DNStationDeviceDetail } from '~/new-app/features/monitor/DNStationDeviceDetail';

export default wrapStackNavigation(DNStationDeviceDetail);
