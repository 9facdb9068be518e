import { Stack } from 'expo-router';
import { topTabsLayout } from '~/core/navigation/layouts';

const SettlementTabs = topTabsLayout({
  principals: '单据汇总',
  'push-list': '推送状态',
}, { hidden: ['index'] });

export default function SettlementLayoutWrapper() {
  return (
    <>
      <Stack.Screen options={{ title: '结算单' }} />
      <SettlementTabs />
    </>
  );
}
