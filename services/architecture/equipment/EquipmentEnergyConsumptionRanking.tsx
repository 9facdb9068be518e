import { EquipmentRanking } from '~/core/energy/equipment/EquipmentRanking';
import { withAuthCheck } from '~/core/people/withAuthCheck';

import { useFactory } from '../pickers/useFactory';
import { getRanking } from './endpoints';

const Ranking = () => <EquipmentRanking unitChoice={useFactory()} source={getRanking} queryOf={(sbid, period) => ({ sbid, ...period })} />;

export const EquipmentEnergyConsumptionRanking = withAuthCheck(Ranking, 'architectureEquipmentEnergyConsumptionRanking');
