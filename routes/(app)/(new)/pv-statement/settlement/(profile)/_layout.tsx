import { topTabsLayout } from '~/core/navigation/layouts';

const SettlementLayoutWrapper = topTabsLayout(
  {
    principals: '单据汇总',
    'push-list': '推送状态',
  },
  { hidden: ['index'] },
);

export default SettlementLayoutWrapper;
