import { useQuery } from '@tanstack/react-query';
import { useNavigation } from 'expo-router';
import { useState } from 'react';

import { queryStations } from '../queries';
import { operatorTabs, ViewerLayout } from '../ViewerLayout';
import { FocusedOrgContext, useOrgFocus, type NamedOrg } from './useOrgFocus';

const Tabs = operatorTabs({ principals: '单据汇总', 'push-list': '推送状态' });

function AgentSettlementLayout() {
  const [station, setStation] = useState<NamedOrg>();
  const stations = useQuery(queryStations());
  useOrgFocus({
    navigation: useNavigation(),
    orgs: stations.data,
    query: stations,
    filterable: true,
    value: station,
    onChange: setStation,
  });
  return (
    <FocusedOrgContext value={station?.orgNo}>
      <Tabs />
    </FocusedOrgContext>
  );
}

export default function SettlementLayout() {
  return (
    <ViewerLayout>
      <AgentSettlementLayout />
    </ViewerLayout>
  );
}
