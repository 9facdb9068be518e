/*
 * Declares the power distribution group and its services as constant records that the registry
 * collects. Nothing runs here beyond building the objects: a service record ties a key and a label
 * to a section, a target screen, a permission and an icon. These services name no group, and the
 * registry places them in DistributionOps, as its test shows for Monitor. Keys have to be unique
 * over the records of all groups, and a service's section has to be one that its group declares.
 */
import { meterArchiveQRCodeHandler, meterReadQRCodeHandler } from '~/services/meter-archive/labelHandlers';
import { PatrolServiceItem } from '~/services/patrol/PatrolServiceItem';
import { RepairServiceItem } from '~/services/repair/RepairServiceItem';

import type { GroupModule, ServiceModule } from '../serviceModule';

/**
 * The section keys are what the services below refer to. Renaming one, say task, means changing
 * every service that names it, because a service has to land in a declared section of its group.
 * The permission opens the group itself and does not decide over its services: a user who holds
 * only the permission of TestPeriod still finds this group, with that service in it, in the
 * filtered tree.
 */
export const DistributionOpsModule: GroupModule = {
  type: 'group',
  key: 'DistributionOps',
  name: '配电运维',
  description: '实时监控、运维管控',
  sections: [
    { key: 'monitor', name: '监控' },
    { key: 'task', name: '工单' },
    { key: 'analyze', name: '运行分析' },
    { key: 'ops', name: '信息维护' },
  ],
  route: 'DistributionAndOperation',
  permission: '/app/pdyw.htm',
  displayIconSource: require('../../distribution-ops/img/ic_power_distribution_ops.png'),
};

/**
 * The seven services from here to DeviceMonitorModule are, in this order, what a user with all
 * permissions gets as own services before choosing any. The registry test spells out their keys,
 * so a change to that default has to be made there too.
 */
export const OneClickRepairModule: ServiceModule = {
  key: 'RepairReport',
  name: '一键报修',
  section: 'task',
  route: 'OneClickRepairList',
  permission: '/repair/init2.htm',
  displayIconSource: require('../../img/ic_repair_report.png'),
};

/**
 * Icon paths start from the records folder, so ../../checkin/img means services/checkin/img. The
 * bundler resolves them at build time and needs a literal string in require; a path put together
 * from the key would not be found.
 */
export const CheckInModule: ServiceModule = {
  key: 'CheckIn',
  name: '安全值班签到',
  section: 'task',
  route: 'CheckIn',
  permission: '/userSignIn/appuserSignInGisInit.htm',
  displayIconSource: require('../../checkin/img/ic_sign_in.png'),
};

/**
 * renderServiceItem holds a reference to the imported value, so the module of PatrolServiceItem is
 * loaded as soon as these records are. In this group only this service and Repair set the field.
 */
export const PatrolModule: ServiceModule = {
  key: 'Patrol',
  name: '巡视',
  section: 'task',
  route: 'PatrolTaskList',
  permission: '/tourTaskReport/tourReprotInit.htm',
  displayIconSource: require('../../patrol/img/ic_patrol.png'),
  renderServiceItem: PatrolServiceItem,
};

export const RepairModule: ServiceModule = {
  key: 'Repair',
  name: '抢修',
  section: 'task',
  route: 'Repair',
  permission: '/repair/init.htm',
  displayIconSource: require('../../repair/img/ic_repair.png'),
  renderServiceItem: RepairServiceItem,
};

/**
 * The two safe production groups have defect services of their own, with other keys, routes and
 * permissions. They use the same ic_flaw.png, so replacing the image changes all of them.
 */
export const FlawModule: ServiceModule = {
  key: 'Flaw',
  name: '缺陷',
  section: 'task',
  route: 'FlawList',
  permission: '/flaw/init.htm',
  displayIconSource: require('../../flaw/img/ic_flaw.png'),
};

/**
 * Gives its target as an href path instead of a route name. The permission is one string, query
 * included, and differs from that of the DCU service only in the value of treeViewName, so take
 * care not to mix them up when copying.
 */
export const EnergyStateModule: ServiceModule = {
  key: 'EnergyState',
  name: '用能',
  section: 'monitor',
  href: '/EnergyState',
  permission: '/qvz/devtree/webDevTreeManage.faces?treeViewName=DeviceManageTree&appToken=',
  displayIconSource: require('../../energy-state/img/ic_energy_state.png'),
};

/**
 * A user's chosen services are stored by key, here Monitor, and not by the name of the constant.
 * Changing the key would drop the service from the list of users who had picked it, since a stored
 * key that belongs to no service is left out.
 */
export const DeviceMonitorModule: ServiceModule = {
  key: 'Monitor',
  name: '实时监控',
  section: 'monitor',
  route: 'Monitor',
  permission: '/operational/pdjk/monitoringHome.htm',
  displayIconSource: require('../../monitor/img/ic_module_monitor.png'),
};

export const AlarmHistoryService: ServiceModule = {
  key: 'AlarmHistory',
  name: '报警历史',
  section: 'monitor',
  route: 'AlarmHistory',
  permission: '/alarmQuery/APPHistoryAlarm.htm',
  displayIconSource: require('../../img/ic_alarm_history.png'),
};

export const MeasureStateModule: ServiceModule = {
  key: 'MeasureState',
  name: '通讯工况',
  section: 'monitor',
  route: 'MeasureState',
  permission: '/checkPoint/init.htm',
  displayIconSource: require('../../monitor/img/ic_measure_state.png'),
};

/**
 * The permission has the same path as that of Monitor but adds a query, which makes it a different
 * string. Keep the query when editing it.
 */
export const WiringModule: ServiceModule = {
  key: 'Wiring',
  name: '接线图',
  section: 'monitor',
  route: 'Wiring',
  permission: '/operational/pdjk/monitoringHome.htm?app=app&appToken=',
  displayIconSource: require('../../wiring/img/ic_wiring.png'),
};

export const CameraMonitorService: ServiceModule = {
  key: 'MonitorCamera',
  name: '视频监控',
  section: 'monitor',
  route: 'CameraMonitorList',
  permission: '/easycamera/monitorPage.html',
  displayIconSource: require('../../img/ic_monitor_camera.png'),
};

/**
 * Opens the same CommonScan screen as MeterArchiveService; the handler in the params is what makes
 * the scan a meter reading. The title repeats the name, so a new label has to be written in both
 * places.
 */
export const MeterReadService: ServiceModule = {
  key: 'MeterScan',
  name: '扫码读表',
  section: 'monitor',
  href: { pathname: 'CommonScan', params: { handler: meterReadQRCodeHandler, title: '扫码读表' } },
  permission: '/monitoringDetail/monitoringInTreeInit.htm',
  displayIconSource: require('../../img/ic_meter_scan.png'),
};

export const DeviceBreakdownMonitorModule: ServiceModule = {
  key: 'DeviceBreakdownMonitor',
  name: '故障指示仪监测',
  section: 'monitor',
  route: 'DeviceBreakdownMonitor',
  permission: '/app/gzzsyjc.htm',
  displayIconSource: require('../../monitor/img/ic_module_device_breakdown_monitor.png'),
};

export const LoadAnalysisModule: ServiceModule = {
  key: 'LoadAnalysis',
  name: '负荷分析',
  section: 'monitor',
  route: 'ElectricalLoadAnalysis',
  permission: '/app/fhfx.htm',
  displayIconSource: require('../../energy-state/img/ic_load_analysis.png'),
};

export const SwitchRoomMonitorModule: ServiceModule = {
  key: 'SwitchRoomMonitor',
  name: '配电监控',
  section: 'monitor',
  route: 'SwitchRoomMonitor',
  permission: '/app/pdfjk.htm',
  displayIconSource: require('../../monitor/img/ic_module_switchroom_monitor.png'),
};

export const HDDeviceMonitorModule: ServiceModule = {
  key: 'HDDeviceMonitor',
  name: '运行数据',
  section: 'monitor',
  route: 'HDDeviceMonitor',
  permission: '/app/hdwl/yxsj.htm',
  displayIconSource: require('../../monitor/img/ic_hd_monitor.png'),
};

export const ElecOptimizeReportModule: ServiceModule = {
  key: 'ElecOptimizeReport',
  name: '优化用电报告',
  section: 'analyze',
  route: 'ElecOptimizeReport',
  permission: '/elecOptimizeReport/appinit.htm',
  displayIconSource: require('../../elec-optimize-report/img/ic_elec_optimize_report.png'),
};

export const PatrolOptimizeReportModule: ServiceModule = {
  key: 'PatrolOptimizeReport',
  name: '巡视报告',
  section: 'analyze',
  route: 'PatrolOptimizeReport',
  permission: '/tourTaskReport/apptourReprotInit.htm',
  displayIconSource: require('../../patrol-optimize-report/img/ic_patrol_optimize_report.png'),
};

export const PatrolStatisticsModule: ServiceModule = {
  key: 'PatrolStatistics',
  name: '巡视统计',
  section: 'analyze',
  route: 'PatrolStatistics',
  permission: '/statTourCircs/Init.htm?type=consume',
  displayIconSource: require('../../task-statistics/img/ic_patrol_statistics.png'),
};

export const RepairStatisticsModule: ServiceModule = {
  key: 'RepairStatistics',
  name: '抢修统计',
  section: 'analyze',
  route: 'RepairStatistics',
  permission: '/repair/repairAnalysisInFactory.htm',
  displayIconSource: require('../../task-statistics/img/ic_repair_statistics.png'),
};

export const FlawStatisticsModule: ServiceModule = {
  key: 'FlawStatistics',
  name: '缺陷统计',
  section: 'analyze',
  route: 'FlawStatistics',
  permission: '/flaw/statInit.htm',
  displayIconSource: require('../../task-statistics/img/ic_flaw_statistics.png'),
};

/**
 * The daily and the monthly report are one screen, DeviceElecReport, and mode is the only param
 * that tells it which of the two was opened.
 */
export const DailyDeviceElecReportService: ServiceModule = {
  key: 'DailyDeviceElecReport',
  name: '设备日电量',
  section: 'analyze',
  href: { pathname: 'DeviceElecReport', params: { mode: 'daily' } },
  permission: '/Report/appReportDay.htm',
  displayIconSource: require('../../img/ic_daily_device_elec_report.png'),
};

/**
 * Has the same permission as the daily report, so a user is offered both or neither. The keys
 * still differ, which lets a user keep just one of them among the own services.
 */
export const MonthlyDeviceElecReportService: ServiceModule = {
  key: 'MonthlyDeviceElecReport',
  name: '设备月电量',
  section: 'analyze',
  href: { pathname: 'DeviceElecReport', params: { mode: 'monthly' } },
  permission: '/Report/appReportDay.htm',
  displayIconSource: require('../../img/ic_monthly_device_elec_report.png'),
};

export const TestReportModule: ServiceModule = {
  key: 'TestReport',
  name: '试验报告',
  section: 'analyze',
  route: 'TestReport',
  permission: '/trial/init.htm',
  displayIconSource: require('../../test-report/img/ic_test_report.png'),
};

/**
 * Carries the same label and section as TestReport. A user who holds both permissions is offered
 * two entries with the same name, told apart by icon and target, so the key is the one reliable
 * way to refer to either.
 */
export const TestReport2Module: ServiceModule = {
  key: 'TestReport2',
  name: '试验报告',
  section: 'analyze',
  route: 'TestReportList',
  permission: '/app/sybgnew.htm',
  displayIconSource: require('../../test-report-2/img/ic_new_test_report.png'),
};

export const DeviceStandingBookServiceModule: ServiceModule = {
  key: 'DeviceStandingBook',
  name: '设备台账',
  section: 'ops',
  route: 'ModelNode',
  permission: 'app/appsbtzwh.htm',
  displayIconSource: require('../../model/img/ic_device_standing_book_service_module.png'),
};

/**
 * This permission is shared with MeterManage and Archive: a user who holds it is offered all three
 * services, and changing the string in one record alone would split them.
 */
export const DcuManagerService: ServiceModule = {
  key: 'DCU',
  name: 'DCU档案',
  section: 'ops',
  route: 'DcuManager',
  permission: '/qvz/devtree/webDevTreeManage.faces?treeViewName=MonitorManageTree&appToken=',
  displayIconSource: require('../../img/ic_dcu.png'),
};

export const MeterManagerService: ServiceModule = {
  key: 'MeterManage',
  name: '表计管理',
  section: 'ops',
  route: 'MeterManager',
  permission: '/qvz/devtree/webDevTreeManage.faces?treeViewName=MonitorManageTree&appToken=',
  displayIconSource: require('../../img/ic_meter_manage.png'),
};

/**
 * The counterpart of MeterReadService: the same scan screen, but with the handler that files a
 * meter instead of reading it.
 */
export const MeterArchiveService: ServiceModule = {
  key: 'Archive',
  name: '扫码建档',
  section: 'ops',
  href: { pathname: 'CommonScan', params: { handler: meterArchiveQRCodeHandler, title: '扫码建档' } },
  permission: '/qvz/devtree/webDevTreeManage.faces?treeViewName=MonitorManageTree&appToken=',
  displayIconSource: require('../../img/ic_archive.png'),
};

export const FireAssetManageModule: ServiceModule = {
  key: 'FireAssetManage',
  name: '电气火灾装置维护',
  section: 'ops',
  route: 'FireAssetManage',
  permission: '/ifcsdqhz/dqhzinit.htm?app=app&appToken=',
  displayIconSource: require('../../fire-asset-manage/img/ic_fire_asset_manage.png'),
};

/**
 * Belongs to task although it is declared after the ops records. The section field decides where a
 * service appears, not its position among the declarations.
 */
export const TestPeriodModule: ServiceModule = {
  key: 'TestPeriod',
  name: '试验周期',
  section: 'task',
  route: 'TestPeriod',
  permission: '/app/syzq.htm',
  displayIconSource: require('../../test-period/img/ic_test_period.png'),
};

export const PowerStartStopModule: ServiceModule = {
  key: 'PowerStartStop',
  name: '停送电工作票',
  section: 'task',
  route: 'PowerStartStopList',
  permission: '/app/tsdgzp.htm',
  displayIconSource: require('../../power-start-stop/img/ic_power_start_stop.png'),
};
