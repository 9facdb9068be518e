/*
 * Stacks the report, equipment and exception pages over the bottom tabs.
 */
import { stackLayout } from '~/core/navigation/layouts';

/**
 * Puts the tabs beneath a page that is opened straight by its link.
 */
export const unstable_settings = { initialRouteName: '(tabs)' };

const EnergyConsumptionLayout = stackLayout({
  '(tabs)': { headerShown: false },
  ProductionReport: '生产日报维护',
  '(equipment)': '设备',
  EquipmentStartAndStopExceptionDetail: '处理单',
  EquipmentRecordDetail: '维护保养卡',
  EquipmentExceptions: '设备异常',
});

export default EnergyConsumptionLayout;
