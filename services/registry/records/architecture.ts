import { servicesOf, type GroupModule } from '../serviceModule';

export const ArchitectureModule: GroupModule = {
  type: 'group',
  key: 'architecture',
  name: '建筑能耗',
  description: '分项计量，绿色节能',
  sections: [
    { key: 'architecture_monitor', name: '监测' },
    { key: 'architecture_analysis', name: '分析' },
    { key: 'architecture_conservation', name: '节能' },
    { key: 'architecture_equipment', name: '设备' },
    { key: 'architecture_department', name: '部门' },
    { key: 'architecture_report', name: '报表' },
  ],
  route: 'Architecture',
  permission: '/app/jznh.htm',
  displayIconSource: require('../../architecture/img/ic_architecture.png'),
};

export const ArchitectureServiceModuleList = servicesOf('architecture', [
  {
    key: 'architectureEnergyUsage', name: '用能查询', section: 'architecture_monitor', route: 'EnergyUsageView',
    permission: '/newBuildQuery/index1.htm',
    displayIconSource: require('../../architecture/img/ic_energy_usage.png'),
  },
  {
    key: 'architectureRunningMonitor', name: '运行监测', section: 'architecture_monitor', route: 'RunningMonitor',
    permission: '/energyNtYxjc/init1.htm',
    displayIconSource: require('../../architecture/img/ic_running_monitor.png'),
  },
  {
    key: 'architectureBalance', name: '平衡分析', section: 'architecture_analysis', route: 'Architecture.Balance',
    permission: '/newBuildSankey/index1.htm',
    displayIconSource: require('../../architecture/img/ic_balance.png'),
  },
  {
    key: 'architectureBuilding', name: '分户分析', section: 'architecture_analysis', route: 'Architecture.Building',
    permission: '/exEnergySpace/spaceFhynfxinit1.htm',
    displayIconSource: require('../../architecture/img/ic_building.png'),
  },
  {
    key: 'architectureSystem', name: '分项分析', section: 'architecture_analysis', route: 'Architecture.System',
    permission: '/exEnergySpace/spaceFxynfxinit1.htm',
    displayIconSource: require('../../architecture/img/ic_system.png'),
  },
  {
    key: 'architectureComparison', name: '同环比分析', section: 'architecture_analysis', route: 'Architecture.Comparison',
    permission: '/exEnergySpace/thbfxinit2.htm',
    displayIconSource: require('../../architecture/img/ic_comparision.png'),
  },
  {
    key: 'architectureCost', name: '成本分析', section: 'architecture_analysis', route: 'Architecture.Cost',
    permission: '/exEnergySpace/spaceElefeefxinit1.htm',
    displayIconSource: require('../../architecture/img/ic_cost.png'),
  },
  {
    key: 'architectureTarget', name: '指标分析', section: 'architecture_analysis', route: 'Architecture.Target',
    permission: '/exEnergySpace/spaceDbglinit1.htm',
    displayIconSource: require('../../architecture/img/ic_target.png'),
  },
  {
    key: 'architectureConservation', name: '节能', section: 'architecture_conservation',
    route: 'Architecture.EnergyConservation', permission: '/exEnergySpace/spaceJnjszsinit1.htm',
    displayIconSource: require('../../architecture/img/ic_conservation.png'),
  },
  {
    key: 'architectureRecord', name: '设备台账', section: 'architecture_equipment', route: 'Architecture.EquipmentRecord',
    permission: '/buildStandingbook/index1.htm',
    displayIconSource: require('../../architecture/img/ic_equipment_record.png'),
  },
  {
    key: 'architectureEquipmentEnergyConsumptionRanking', name: '设备能耗排名', section: 'architecture_equipment',
    route: 'Architecture.EquipmentEnergyConsumptionRanking', permission: '/exEnergySpace/spaceSbnhpminit1.htm',
    displayIconSource: require('../../architecture/img/ic_equipment_ranking.png'),
  },
  {
    key: 'architectureUseRatio', name: '设备能效', section: 'architecture_equipment', route: 'Architecture.EquipmentUseRatio',
    permission: '/energyFxpd/init1.htm',
    displayIconSource: require('../../architecture/img/ic_equipment_use_ratio.png'),
  },
  {
    key: 'architectureDepartmentMain', name: '部门概况', section: 'architecture_department',
    route: 'Architecture.DepartmentMain', permission: '/exEnergySpace/spaceDeptnhgkinit1.htm',
    displayIconSource: require('../../architecture/img/ic_department_main.png'),
  },
  {
    key: 'architectureDepartmentRanking', name: '部门排名', section: 'architecture_department',
    route: 'Architecture.DepartmentRanking', permission: '/exEnergySpace/spaceDeptnhpminit1.htm',
    displayIconSource: require('../../architecture/img/ic_department_ranking.png'),
  },
  {
    key: 'architectureDepartmentCheck', name: '部门考核', section: 'architecture_department',
    route: 'Architecture.DepartmentCheck', permission: '/exEnergySpace/spaceDeptnhkhinit1.htm',
    displayIconSource: require('../../architecture/img/ic_department_check.png'),
  },
  {
    key: 'architectureReportForm', name: '报表', section: 'architecture_report', route: 'ReportForm',
    permission: '/newBuildReport/index1.htm',
    displayIconSource: require('../../architecture/img/ic_report_form.png'),
  },
]);
