import { withAuthCheck } from '~/core/people/withAuthCheck';
import { EquipmentRanking } from '~/services/energy/equipment/EquipmentRanking';

import { useFactory } from '../pickers/useFactory';
import { getRanking } from './endpoints';

const Ranking = () => (
  <EquipmentRanking unitChoice={useFactory()} source={getRanking} queryOf={(facid, period) => ({ facid, ...period })} axisName="" />
);

export const EquipmentEnergyConsumptioinRanking = withAuthCheck(Ranking, 'EquipmentEnergyConsumptioinRanking');
