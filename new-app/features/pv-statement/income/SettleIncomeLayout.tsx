import { operatorTabs, ViewerLayout } from '../ViewerLayout';

const Tabs = operatorTabs({ profile: '总览', principals: '站点' });

export default function SettleIncomeLayout() {
  return (
    <ViewerLayout>
      <Tabs />
    </ViewerLayout>
  );
}
