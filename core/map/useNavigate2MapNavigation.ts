import { useNavigation } from '~/core/navigation/navigation';

import type { MapNavigationParams } from './MapNavigation';

/** Opens the map screen with a list of places. */
export function useNavigate2MapNavigation() {
  const { navigate } = useNavigation();
  return (params: MapNavigationParams) => navigate('MapNavigation', params);
}
