import { topTabsLayout } from '~/core/navigation/layouts';

const MonitorLayout = topTabsLayout({
  'Architecture.EquipmentRecord': '设备台账',
  'Architecture.EquipmentEnergyConsumptionRanking': '设备能耗排名',
});

export default MonitorLayout;
