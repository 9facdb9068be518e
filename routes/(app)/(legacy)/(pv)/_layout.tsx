/*
 * Stacks the photovoltaic screens under their titles, with no stack header over the tab group.
 */
import { stackLayout, titleFrom } from '~/core/navigation/layouts';

/**
 * A screen opened straight from its address gets the tabs beneath it to go back to.
 */
export const unstable_settings = { initialRouteName: '(tabs)' };

const EnergyConsumptionLayout = stackLayout({
  '(tabs)': { headerShown: false },
  StationTab: titleFrom('name'),
  PVMeasureState: '通讯工况',
  StationGeneratePowerDetail: '发电明细',
  PVFlaw: '缺陷',
  PVFlawDetail: '缺陷详情',
  PVPatrol: '巡视',
  PVPatrolDetail: '巡视详情',
  DNPVPatrol: '巡视',
  DNPVPatrolDetail: '巡视详情',
});

export default EnergyConsumptionLayout;
