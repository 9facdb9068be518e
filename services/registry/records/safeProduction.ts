/*
 * Declares two parallel groups, SafeProduction and SafeProductionStandard, each followed by the
 * list of its services. Both cover defects, patrols and tickets under the same labels, but with
 * separate keys, routes and permissions, so a user's rights in one say nothing about the other.
 * Each list is tied to its group by the key passed to servicesOf, and its items may name only
 * sections of that group.
 */
import { servicesOf, type GroupModule } from '../serviceModule';

/**
 * Has neither route nor href, so the group names no screen of its own and is reached through its
 * services. The registry test passes over such a record when it checks that screens exist.
 */
export const SafeProductionModule: GroupModule = {
  type: 'group',
  key: 'SafeProduction',
  name: '安全生产',
  description: '精益管理、安全高效',
  sections: [
    { key: 'SafeProductionDutySchedule', name: '值班' },
    { key: 'SafeProductionTask', name: '工单' },
    { key: 'SafeProductionDemands', name: '两票管理' },
    { key: 'SafeProductionReport', name: '报表' },
  ],
  permission: '/app/aqsc.htm',
  displayIconSource: require('../../safe-production/img/ic_safe_production.png'),
};

/**
 * Permissions are codes to be kept exactly as written: some here end in .htm, one in .html and
 * others have no ending at all.
 */
export const SafeProductionServiceModuleList = servicesOf('SafeProduction', [
  {
    key: 'DutySchedule',
    name: '值班日历',
    section: 'SafeProductionDutySchedule',
    route: 'DutySchedule',
    permission: '/app/aqxxh/zbrl',
    displayIconSource: require('../../img/ic_schedule.png'),
  },
  {
    key: 'SafeProductionFlaw',
    name: '缺陷管理',
    section: 'SafeProductionTask',
    route: 'SafeProductionFlawList',
    permission: '/app/aqxxh/qxgl',
    displayIconSource: require('../../flaw/img/ic_flaw.png'),
  },
  {
    key: 'SafeProductionPatrol',
    name: '巡视管理',
    section: 'SafeProductionTask',
    route: 'SafeProductionPatrolList',
    permission: '/app/aqxxh/xsgl',
    displayIconSource: require('../../safe-production/img/ic_patrol.png'),
  },
  {
    key: 'SafeProductionOperationDemand',
    name: '操作票',
    section: 'SafeProductionDemands',
    route: 'OperationDemandList',
    permission: '/app/aqxxczp.htm',
    displayIconSource: require('../../safe-production/img/ic_operation_demand.png'),
  },
  {
    key: 'SafeProductionTripList',
    name: '跳闸台账',
    section: 'SafeProductionReport',
    route: 'TripList',
    permission: '/app/aqxxtzbb.htm',
    displayIconSource: require('../../safe-production/img/ic_trip.png'),
  },
  {
    key: 'SafeProductionWorkDemand',
    name: '工作票',
    section: 'SafeProductionDemands',
    route: 'WorkDemandList',
    permission: '/app/aqxxgzp.htm',
    displayIconSource: require('../../safe-production/img/ic_work_demand.png'),
  },
  {
    key: 'SafeProductionDownloadDemand',
    name: '电子两票',
    section: 'SafeProductionDemands',
    route: 'DownloadDemandList',
    permission: '/app/aqsclpgl.html',
    displayIconSource: require('../../safe-production/img/ic_two_demand.png'),
  },
]);

/**
 * The group opens the AllService screen and hands it its own key as defaultGroupKey. That string
 * repeats the key above, so the two have to change together.
 */
export const SafeProductionStandardModule: GroupModule = {
  type: 'group',
  key: 'SafeProductionStandard',
  name: '生产管理',
  description: '统一高效、生产决策',
  sections: [
    { key: 'SafeProductionTaskStandard', name: '工单' },
    { key: 'SafeProductionDemandsStandard', name: '两票管理' },
    { key: 'SafeProductionAttendance', name: '值班' },
    { key: 'PD', name: '配电工作票' },
  ],
  href: { pathname: 'AllService', params: { defaultGroupKey: 'SafeProductionStandard' } },
  permission: '/app/sq/aqsc.htm',
  displayIconSource: require('../../safe-production-standard/img/ic_safe_production_standard.png'),
};

/**
 * The two services in section PD have no permission, so they are offered to everybody, even when
 * nobody is signed in. That also keeps this group in the filtered tree of a user who holds no
 * right in it. Giving them a permission would change the default own services, which the registry
 * test writes out.
 */
export const SafeProductionStandardServiceModuleList = servicesOf('SafeProductionStandard', [
  {
    key: 'SafeProductionFlawStandard',
    name: '缺陷管理',
    section: 'SafeProductionTaskStandard',
    route: 'SafeProductionStandardFlawList',
    permission: '/app/sq/aqxxh/qxgl',
    displayIconSource: require('../../flaw/img/ic_flaw.png'),
  },
  {
    key: 'SafeProductionPatrolStandard',
    name: '巡视管理',
    section: 'SafeProductionTaskStandard',
    route: 'SafeProductionStandardPatrolList',
    permission: '/app/sq/aqxxh/xsgl',
    displayIconSource: require('../../safe-production/img/ic_patrol.png'),
  },
  {
    key: 'SafeProductionOperationDemandStandard',
    name: '操作票',
    section: 'SafeProductionDemandsStandard',
    route: 'OperationDemandListStandard',
    permission: '/app/sq/aqxxczp.htm',
    displayIconSource: require('../../safe-production/img/ic_operation_demand.png'),
  },
  {
    key: 'SafeProductionWorkDemandStandard',
    name: '工作票',
    section: 'SafeProductionDemandsStandard',
    route: 'WorkDemandListStandard',
    permission: '/app/sq/aqxxgzp.htm',
    displayIconSource: require('../../safe-production/img/ic_work_demand.png'),
  },
  {
    key: 'SafeProductionFirstKindTask',
    name: '配电一种工作票',
    section: 'PD',
    route: 'SafeProductionFirstKindTaskList',
    displayIconSource: require('../../safe-production-standard/img/ic_first_kind_task.png'),
  },
  {
    key: 'SafeProductionSecondKindTask',
    name: '配电二种工作票',
    section: 'PD',
    route: 'SafeProductionSecondKindTaskList',
    displayIconSource: require('../../safe-production-standard/img/ic_second_kind_task.png'),
  },
  {
    key: 'SafeProductionAttendanceLog',
    name: '工作日志',
    section: 'SafeProductionAttendance',
    route: 'WorkLogList',
    permission: '/app/scgl/zbrz.htm',
    displayIconSource: require('../../safe-production-standard/img/icon_work_log.png'),
  },
]);
