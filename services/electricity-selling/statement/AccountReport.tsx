import { CommonTabView } from '~/core/kit/CommonTabView';

import { AccountElectricAnalisis } from './AccountElectricAnalisis';
import { AccountStatement } from './AccountStatement';

const routes = [
  { key: 'statement', title: '结算单', component: AccountStatement },
  { key: 'analyse', title: '年度电量分析', component: AccountElectricAnalisis },
];

export const AccountReport = () => <CommonTabView routes={routes} indicatorPosition="none" swipeEnabled={false} />;
