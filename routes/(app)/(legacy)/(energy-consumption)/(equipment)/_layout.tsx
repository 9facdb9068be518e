import { scrollingTabs, topTabsLayout } from '~/core/navigation/layouts';

const EquipmentLayout = topTabsLayout(
  {
    EquipmentRecord: '设备台账',
    EquipmentEnergyConsumptioinRanking: '设备能耗排名',
    EquipmentUseRatio: '设备利用率',
    EquipmentStartAndStopException: '设备启停异常',
  },
  scrollingTabs,
);

export default EquipmentLayout;
