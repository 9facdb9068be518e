/*
 * Shows one of two bottom tab bars, chosen by whether isStationUser holds for the store's state.
 */
import { mapValues } from 'es-toolkit';

import { bottomTabsLayout, tab } from '~/core/navigation/layouts';
import { useAppSelector } from '~/core/store/hooks';
import { isStationUser } from '~/services/pv/isStationUser';
import { tabIcons } from '~/services/pv/tabIcons';

type Tabs = Record<string, ReturnType<typeof tab>>;

const ofBureau: Tabs = {
  HomePage: tab('概览', tabIcons.overview, { headerShadowVisible: false }),
  StationList: tab('电站列表', tabIcons.list),
  StationMap: tab('地图', tabIcons.map),
};

const ofStation: Tabs = {
  StationHome: tab('概览', tabIcons.overview, { headerShadowVisible: false }),
  StationChart: tab('图表', tabIcons.list),
  StationDevice: tab('设备', tabIcons.map),
};

/**
 * Both bars declare the screens of both kinds. Expo Router would give an undeclared route of this
 * folder a tab of its own, so the other kind's are declared with a null `href`, which keeps them
 * out of the bar.
 */
const layoutOf = (own: Tabs, others: Tabs) =>
  bottomTabsLayout({
    ...own,
    PVService: tab('服务', tabIcons.services),
    PVMonitor: tab('监控', tabIcons.monitor),
    ...mapValues(others, options => ({ ...options, href: null })),
  });

/**
 * Built once for the module: a layout made during a render would be a new component each time and
 * remount its screens.
 */
const BureauTabs = layoutOf(ofBureau, ofStation);
const StationTabs = layoutOf(ofStation, ofBureau);

export default function PVTabsLayout() {
  return useAppSelector(isStationUser) ? <StationTabs /> : <BureauTabs />;
}
