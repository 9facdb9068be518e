/*
 * Serves the DNStationDevice screen as a stack route, wrapped by wrapStackNavigation.
 */
import { wrapStackNavigation } from '~/core/navigation/navigation';
import { DNStationDevice } from '~/new-app/features/monitor/DNStationDevice';

export default wrapStackNavigation(DNStationDevice);
