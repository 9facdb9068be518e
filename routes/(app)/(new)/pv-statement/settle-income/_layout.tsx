import { topTabsLayout } from '~/core/navigation/layouts';

const SettleIncomeLayoutWrapper = topTabsLayout(
  {
    profile: '总览',
    principals: '站点',
  },
  { hidden: ['index'] },
);

export default SettleIncomeLayoutWrapper;
