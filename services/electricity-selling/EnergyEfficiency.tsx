import { Empty } from '~/core/kit/Empty';

import building from './img/blank_building.png';

export const EnergyEfficiency = () => <Empty image={building} text="功能正在开发中，敬请期待..." />;
