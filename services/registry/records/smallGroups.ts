/*
 * Declares four small groups and the services of two of them. A service here names its group in
 * the group field and one of that group's sections in section; both strings have to match the
 * group's record.
 */
import { isStationUser } from '~/services/pv/isStationUser';

import type { GroupModule, ServiceModule } from '../serviceModule';

export const PVModule: GroupModule = {
  type: 'group',
  key: 'PVMonitor',
  name: '光伏监控',
  description: '监测分析、高效发电',
  // The router opens no group by itself, only a screen in it.
  href: '/(app)/(legacy)/(pv)/(tabs)/HomePage',
  // Worked out from the state on each call, so the answer can change with the user. Users who are
  // not station users get undefined, that is, no target of their own.
  ownHref: state => (isStationUser(state) ? '/(app)/(legacy)/(pv)/(tabs)/StationHome' : undefined),
  route: ['PVMainTabs', 'PVSubTabs'],
  permission: '/app/gfjk.htm',
  displayIconSource: require('../../pv/img/ic_pv.png'),
};

export const IndustrialParkModule: GroupModule = {
  type: 'group',
  key: 'IndustrialPark',
  name: '园区抄表',
  description: '自动抄表、省时省力',
  sections: [{ key: 'prepay', name: '预付费' }],
  route: 'Prepay',
  permission: '/app/yqcb.htm',
  displayIconSource: require('../../prepay/img/ic_industrial_park.png'),
};

export const SmartElectricModule: GroupModule = {
  type: 'group',
  key: 'SmartElectric',
  name: '智慧用电',
  description: '火灾报警、安全用电',
  route: 'SmartElectric',
  permission: '/app/zhyd.htm',
  displayIconSource: require('../../smart-electric/img/ic_smart_electric.png'),
};

/**
 * Names no screen of its own; AnalysisReport below is the service that opens one.
 */
export const IoTModule: GroupModule = {
  type: 'group',
  key: 'Iot',
  name: '设备物联',
  description: '远程监控、维保支撑',
  sections: [{ key: 'report', name: '报告分析' }],
  permission: '/app/sbwl.htm',
  displayIconSource: require('../../analysis-report/img/ic_iot.png'),
};

/**
 * The group field is needed here: without it the service would count as one of DistributionOps,
 * which has no section prepay.
 */
export const PowerSwitchModule: ServiceModule = {
  key: 'PowerSwitch',
  name: '断电控制',
  group: 'IndustrialPark',
  section: 'prepay',
  route: 'PowerSwitch',
  permission: '/app/yffgl/ddkz.htm',
  displayIconSource: require('../../power-switch/img/ic_power_switch.png'),
};

export const AccountModule: ServiceModule = {
  key: 'Account',
  name: '我的钱包',
  group: 'IndustrialPark',
  section: 'prepay',
  route: 'AccountList',
  permission: '/dailyManagement1/init.htm',
  displayIconSource: require('../../prepay/img/ic_account.png'),
};

/**
 * Shares its icon, but not its permission, with Account.
 */
export const CostManageModule: ServiceModule = {
  type: 'service',
  key: 'CostManage',
  name: '费用管理',
  group: 'IndustrialPark',
  section: 'prepay',
  route: '/cost-manage',
  permission: '/app/bill.htm',
  displayIconSource: require('../../prepay/img/ic_account.png'),
};

export const AnalysisReportModule: ServiceModule = {
  key: 'AnalysisReport',
  name: '分析报告',
  group: 'Iot',
  section: 'report',
  route: 'AnalysisReportList',
  permission: '/app/hdwl/fxbg.htm',
  displayIconSource: require('../../analysis-report/img/ic_analysis_report.png'),
};
