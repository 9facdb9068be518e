import { Stack, useGlobalSearchParams } from 'expo-router';

import { bottomTabsLayout, tab } from '~/core/navigation/layouts';
import { getFirstParamValue, useUnnormalizeParams } from '~/core/navigation/params';
import { useConstant } from '~/core/tools/reactHooks';
import { tabIcons } from '~/services/pv/tabIcons';

const Tabs = bottomTabsLayout(
  {
    StationHome: tab('概览', tabIcons.overview),
    StationChart: tab('图表', tabIcons.charts),
    StationDevice: tab('设备', tabIcons.devices),
    StationProfit: tab('收益', tabIcons.income),
  },
  { headerShown: false },
);

export default function StationTabLayout() {
  // An address gives its parameters to the one tab that it names: the others, and the title, need them too.
  const address = useGlobalSearchParams();
  const first = useConstant(() => address);
  const { id = getFirstParamValue(first.id), name = getFirstParamValue(first.name) } = useUnnormalizeParams();
  return (
    <>
      <Stack.Screen options={{ title: name ?? '' }} />
      <Tabs key={id} sharedParams={{ id, name }} />
    </>
  );
}
