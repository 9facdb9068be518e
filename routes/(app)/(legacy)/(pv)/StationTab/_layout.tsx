import { bottomTabsLayout, tab } from '~/core/navigation/layouts';
import { useUnnormalizeParams } from '~/core/navigation/navigation';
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

/** The name goes along so that each tab's address brings back the title. */
export default function StationTabLayout() {
  const { id, name } = useUnnormalizeParams();
  return <Tabs key={id} sharedParams={{ id, name }} />;
}
