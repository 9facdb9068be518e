import { withAuthCheck } from '~/core/people/withAuthCheck';
import { EquipmentRanking } from '~/services/energy/equipment/EquipmentRanking';

import { useFactory } from '../pickers/useFactory';
import { getRanking } from './endpoints';

const Ranking = () => <EquipmentRanking unitChoice={useFactory()} source={getRanking} queryOf={(sbid, period) => ({ sbid, ...period })} />;

export const EquipmentEnergyConsumptionRanking = withAuthCheck(Ranking, 'architectureEquipmentEnergyConsumptionRanking');
