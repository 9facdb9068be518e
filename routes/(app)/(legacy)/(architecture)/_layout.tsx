/*
 * Stacks the detail and picker pages over the bottom tabs.
 */
import { stackLayout } from '~/core/navigation/layouts';

/**
 * Keeps the tabs beneath a page opened straight by its link, so going back leads somewhere.
 */
export const unstable_settings = { initialRouteName: '(tabs)' };

const EnergyConsumptionLayout = stackLayout({
  '(tabs)': { headerShown: false },
  EnergyUsageEvaluation: '用能评估',
  ReportForm: '报表',
  '(equipment)': '设备',
  '(department)': '部门',
  ArchitectureEquipmentRecordDetail: '维护保养卡',
  PickArchitectureDepartment: '选择部门',
  PickArchitectureSystem: '选择分项',
});

export default EnergyConsumptionLayout;
