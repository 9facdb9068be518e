/*
 * Shows four equipment pages as top tabs under the shared icon options, each with a title and a
 * pair of images, the plain one first and the active one second.
 */
import { iconTabs, renderTabBarImageIcon, topTabsLayout } from '~/core/navigation/layouts';
import ranking from '~/services/energy-consumption/Equipment/img/ic_energy_consumption_ranking.png';
import rankingActive from '~/services/energy-consumption/Equipment/img/ic_energy_consumption_ranking_active.png';
import record from '~/services/energy-consumption/Equipment/img/ic_record.png';
import recordActive from '~/services/energy-consumption/Equipment/img/ic_record_active.png';
import exception from '~/services/energy-consumption/Equipment/img/ic_start_stop_exception.png';
import exceptionActive from '~/services/energy-consumption/Equipment/img/ic_start_stop_exception_active.png';
import ratio from '~/services/energy-consumption/Equipment/img/ic_use_ratio.png';
import ratioActive from '~/services/energy-consumption/Equipment/img/ic_use_ratio_active.png';

/**
 * Each key has to match its route file's name letter for letter,
 * EquipmentEnergyConsumptioinRanking included. A rename must touch both the key and the file, or
 * the tab and its page come apart.
 */
const EquipmentLayout = topTabsLayout(
  {
    EquipmentRecord: { title: '设备台账', tabBarIcon: renderTabBarImageIcon(record, recordActive) },
    EquipmentEnergyConsumptioinRanking: { title: '设备能耗排名', tabBarIcon: renderTabBarImageIcon(ranking, rankingActive) },
    EquipmentUseRatio: { title: '设备利用率', tabBarIcon: renderTabBarImageIcon(ratio, ratioActive) },
    EquipmentStartAndStopException: { title: '设备启停异常', tabBarIcon: renderTabBarImageIcon(exception, exceptionActive) },
  },
  iconTabs,
);

export default EquipmentLayout;
