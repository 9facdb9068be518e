/*
 * Declares the factory energy group and its services. The group sets out the sections, and
 * servicesOf receives the group's key along with the items, each of which picks one section and
 * brings its own label, route, permission and icon. The registry joins them with the records of
 * the other groups, so their keys have to be unique there and not only in this list.
 */
import { servicesOf, type GroupModule } from '../serviceModule';

/**
 * The section keys are matched as written, ec_maintaince included, so a change of spelling has to
 * be made here and in both services that use it at the same time. The key of the group is also the
 * first argument of servicesOf below, while the route merely happens to be the same word and can
 * change by itself.
 */
export const EnergyConsumptionModule: GroupModule = {
  type: 'group',
  key: 'EnergyConsumption',
  name: '工厂能耗',
  description: '能源管理，节能降耗',
  sections: [
    { key: 'ec_monitor', name: '监测' },
    { key: 'ec_analysis', name: '分析' },
    { key: 'ec_target', name: '指标' },
    { key: 'ec_equipment', name: '设备' },
    { key: 'ec_maintaince', name: '维护' },
  ],
  route: 'EnergyConsumption',
  permission: '/app/gcnh.htm',
  displayIconSource: require('../../energy-consumption/img/ic_energy_consumption.png'),
};

/**
 * The services product, Production, PerCapita and PerArea share the permission
 * /exFactory/zbdb.htm. A user who holds just that one is offered all four, but not TeamAccess,
 * which sits in the same section with a permission of its own. Keys differ in case from item to
 * item and have to be looked up exactly: product and Production are two services. Some routes are
 * shorter than their keys, such as Total for totalAnalysis, so neither can be derived from the
 * other.
 */
export const EnergyConsumptionServiceModuleList = servicesOf('EnergyConsumption', [
  {
    key: 'elecMonitor', name: '用电监测', section: 'ec_monitor', route: 'ElecMonitor', permission: '/newEnergyFactory/jc.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_monitor.png'),
  },
  {
    key: 'totalAnalysis', name: '总体分析', section: 'ec_analysis', route: 'Total', permission: '/exFactory/ztfx.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_total_analysis.png'),
  },
  {
    key: 'wasteAnalysis', name: '损耗分析', section: 'ec_analysis', route: 'Waste', permission: '/exFactory/shfx.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_waste_analysis.png'),
  },
  {
    key: 'balanceAnalysis', name: '平衡分析', section: 'ec_analysis', route: 'Balance',
    permission: '/newEnergyFactory/phfx.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_balance_analysis.png'),
  },
  {
    key: 'elecChargeAnalysis', name: '电费分析', section: 'ec_analysis', route: 'ElectricCharge',
    permission: '/exFactory/dffx.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_elecCharge_analysis.png'),
  },
  {
    key: 'comparisonAnalysis', name: '同环比分析', section: 'ec_analysis', route: 'Comparison',
    permission: '/exFactory/thbfx.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_comparison_analysis.png'),
  },
  {
    key: 'product', name: '单位产品能耗', section: 'ec_target', route: 'Product', permission: '/exFactory/zbdb.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_product.png'),
  },
  {
    key: 'Production', name: '万元产值能耗', section: 'ec_target', route: 'Production', permission: '/exFactory/zbdb.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_production.png'),
  },
  {
    key: 'PerCapita', name: '人均能耗', section: 'ec_target', route: 'PerCapita', permission: '/exFactory/zbdb.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_per_capita.png'),
  },
  {
    key: 'PerArea', name: '单位面积能耗', section: 'ec_target', route: 'PerArea', permission: '/exFactory/zbdb.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_per_area.png'),
  },
  {
    key: 'TeamAccess', name: '班组考核', section: 'ec_target', route: 'TeamAccess', permission: '/exFactory/bzkh.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_team_access.png'),
  },
  {
    key: 'EquipmentRecord', name: '设备台账', section: 'ec_equipment', route: 'EquipmentRecord',
    permission: '/sbtz/index.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_equipment_record.png'),
  },
  {
    key: 'EquipmentEnergyConsumptioinRanking', name: '设备能耗排名', section: 'ec_equipment',
    route: 'EquipmentEnergyConsumptioinRanking', permission: '/exFactory/sbnhpm.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_equipment_ranking.png'),
  },
  {
    key: 'EquipmentUseRatio', name: '设备利用率', section: 'ec_equipment', route: 'EquipmentUseRatio',
    permission: '/sblyl/index.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_equipment_use_ratio.png'),
  },
  {
    key: 'EquipmentStartAndStopException', name: '设备启停异常', section: 'ec_equipment',
    route: 'EquipmentStartAndStopException', permission: '/trdFactory/sbqtyc.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_equipment_exception.png'),
  },
  {
    key: 'ProductionReport', name: '生产日报维护', section: 'ec_maintaince', route: 'ProductionReport',
    permission: '/trdFactory/scrbwh.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_production_report.png'),
  },
  {
    key: 'EquipmentExceptions', name: '设备异常填报', section: 'ec_maintaince', route: 'EquipmentExceptions',
    permission: '/exFactory/sbyctb.htm',
    displayIconSource: require('../../energy-consumption/img/ic_service_equipment_exceptions_report.png'),
  },
]);
