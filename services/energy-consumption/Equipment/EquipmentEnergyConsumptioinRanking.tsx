import { EquipmentRanking } from '~/core/energy/equipment/EquipmentRanking';
import { withAuthCheck } from '~/core/people/withAuthCheck';

import { useFactory } from '../pickers/useFactory';
import { getRanking } from './endpoints';

const Ranking = () => (
  <EquipmentRanking unitChoice={useFactory()} source={getRanking} queryOf={(facid, period) => ({ facid, ...period })} axisName="" />
);

export const EquipmentEnergyConsumptioinRanking = withAuthCheck(Ranking, 'EquipmentEnergyConsumptioinRanking');
