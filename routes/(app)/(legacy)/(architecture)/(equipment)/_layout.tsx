/*
 * Shows two equipment pages as top tabs, each with a title and a pair of images for its icon.
 */
import { iconTabs, renderTabBarImageIcon, topTabsLayout } from '~/core/navigation/layouts';
import ranking from '~/services/architecture/img/ic_energy_consumption_ranking.png';
import rankingActive from '~/services/architecture/img/ic_energy_consumption_ranking_active.png';
import record from '~/services/architecture/img/ic_record.png';
import recordActive from '~/services/architecture/img/ic_record_active.png';

/**
 * The keys have to equal the names of the route files beside this layout, dots included, or a tab
 * loses its page.
 */
const MonitorLayout = topTabsLayout(
  {
    'Architecture.EquipmentRecord': { title: '设备台账', tabBarIcon: renderTabBarImageIcon(record, recordActive) },
    'Architecture.EquipmentEnergyConsumptionRanking': { title: '设备能耗排名', tabBarIcon: renderTabBarImageIcon(ranking, rankingActive) },
  },
  iconTabs,
);

export default MonitorLayout;
