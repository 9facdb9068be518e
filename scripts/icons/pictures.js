// [colour, shapes + sign in the corner]. Pictures of one feature share a colour; screens may tint any of them.
const blue = '#027BDE'; // watching
/**
 * Colours here must be written as # and six hex digits. index.js cuts off the first character and
 * reads the rest as three bytes, so '#1FA99B' gives 31, 169 and 155. A short form such as '#FFF'
 * or a colour's name would still be drawn by the browser, but recolour would then put wrong values
 * into the pixels.
 */
const teal = '#1FA99B'; // analysing
const orange = '#F2830F'; // jobs and tickets
const violet = '#7668E2'; // papers and records
const green = '#4FA824'; // saving and selling
/**
 * Not a sure sign of a fault: the flame, the power switch and the trip book are red as well.
 */
const red = '#E5533D'; // what went wrong
const gold = '#E09A00'; // money and sun
/**
 * Used here for ic_more. index.js draws both pictures of a tab in the same grey, but from a value
 * of its own, so a change to this constant does not reach the tabs.
 */
const grey = '#8C8C8C';

/** Pictures by folder, 44 points large unless the folder is listed in `sizes`. */
const tiles = {
  'services/distribution-ops/img': { ic_power_distribution_ops: [blue, 'tower'] },
  'services/energy-consumption/img': {
    ic_energy_consumption: [teal, 'factory'],
    ic_service_monitor: [blue, 'meter'],
    ic_service_total_analysis: [teal, 'pie'],
    ic_service_waste_analysis: [red, 'curve + down'],
    ic_service_balance_analysis: [teal, 'scales'],
    ic_service_elecCharge_analysis: [gold, 'doc + yuan'],
    ic_service_comparison_analysis: [teal, 'compare'],
    ic_service_product: [green, 'archive + bolt'],
    ic_service_production: [gold, 'coin + bolt'],
    ic_service_per_capita: [green, 'user + bolt'],
    ic_service_per_area: [green, 'frame + bolt'],
    ic_service_team_access: [orange, 'team + check'],
    ic_service_equipment_record: [violet, 'book'],
    ic_service_equipment_ranking: [teal, 'podium'],
    ic_service_equipment_use_ratio: [teal, 'gear + bars'],
    ic_service_equipment_exception: [red, 'power + alert'],
    ic_service_production_report: [violet, 'clipboard chart'],
    ic_service_equipment_exceptions_report: [red, 'clipboard lines + alert'],
  },
  'services/architecture/img': {
    ic_architecture: [violet, 'building'],
    ic_energy_usage: [blue, 'plug + search'],
    ic_running_monitor: [blue, 'gauge'],
    ic_balance: [teal, 'scales'],
    ic_building: [teal, 'door'],
    ic_system: [teal, 'pie'],
    ic_comparision: [teal, 'compare'],
    ic_cost: [gold, 'coin'],
    ic_target: [teal, 'target'],
    ic_conservation: [green, 'leaf'],
    ic_equipment_record: [violet, 'book'],
    ic_equipment_ranking: [teal, 'podium'],
    ic_equipment_use_ratio: [green, 'gear + bolt'],
    ic_department_main: [orange, 'team'],
    ic_department_ranking: [orange, 'team + bars'],
    ic_department_check: [orange, 'team + check'],
    ic_report_form: [violet, 'doc chart'],
  },
  'services/pv/img': { ic_pv: [gold, 'panel'] },
  'services/electricity-selling/img': {
    ic_electricity_selling: [green, 'bolt + yuan'],
    ic_declare_elec: [blue, 'clipboard flash'],
    ic_com_record: [violet, 'building + pen'],
    ic_account_report: [gold, 'doc + yuan'],
    ic_account_statement: [gold, 'docs + yuan'],
    ic_com_record_confirm: [violet, 'building + check'],
    ic_com_quote: [gold, 'tag + yuan'],
    ic_com_record_transfer: [violet, 'building + swap'],
    ic_com_record_delay: [violet, 'building + clock'],
    ic_com_contract: [green, 'doc + pen'],
    ic_com_subscription: [orange, 'star'],
    ic_com_auth: [blue, 'building + star'],
    ic_user_auth: [blue, 'card'],
  },
  'services/smart-electric/img': { ic_smart_electric: [red, 'flame'] },
  'services/safe-production/img': {
    ic_safe_production: [orange, 'helmet'],
    ic_patrol: [green, 'route'],
    ic_operation_demand: [orange, 'ticket + bolt'],
    ic_trip: [red, 'book + bolt'],
    ic_work_demand: [orange, 'ticket + wrench'],
    ic_two_demand: [violet, 'docs + down'],
  },
  'services/safe-production-standard/img': {
    ic_safe_production_standard: [blue, 'shield tick'],
    ic_first_kind_task: [orange, 'ticket one'],
    ic_second_kind_task: [orange, 'ticket two'],
    icon_work_log: [violet, 'book + pen'],
  },
  'services/img': {
    ic_repair_report: [orange, 'message + wrench'],
    ic_alarm_history: [red, 'siren + clock'],
    ic_monitor_camera: [blue, 'video'],
    ic_meter_scan: [blue, 'frame beam'],
    ic_daily_device_elec_report: [teal, 'calendar flash'],
    ic_monthly_device_elec_report: [teal, 'calendar chart'],
    ic_dcu: [violet, 'concentrator'],
    ic_meter_manage: [violet, 'meter + pen'],
    ic_archive: [violet, 'archive + search'],
    ic_schedule: [blue, 'calendar days'],
    ic_factory: [blue, 'factory'],
    ic_more: [grey, 'grid'],
  },
  'services/checkin/img': { ic_sign_in: [green, 'pin + check'] },
  'services/patrol/img': { ic_patrol: [green, 'route'] },
  'services/repair/img': { ic_repair: [orange, 'wrench'] },
  'services/flaw/img': { ic_flaw: [red, 'warning'] },
  'services/energy-state/img': { ic_energy_state: [green, 'plug'], ic_load_analysis: [teal, 'curve'] },
  'services/monitor/img': {
    ic_module_monitor: [blue, 'screen'],
    ic_measure_state: [blue, 'antenna'],
    ic_module_device_breakdown_monitor: [red, 'breaker'],
    ic_module_switchroom_monitor: [blue, 'cabinet'],
    ic_hd_monitor: [blue, 'pulse'],
  },
  'services/wiring/img': { ic_wiring: [blue, 'diagram'] },
  'services/elec-optimize-report/img': { ic_elec_optimize_report: [green, 'doc flash'] },
  'services/patrol-optimize-report/img': { ic_patrol_optimize_report: [green, 'clipboard rows'] },
  'services/task-statistics/img': {
    ic_patrol_statistics: [green, 'route + bars'],
    ic_repair_statistics: [orange, 'wrench + bars'],
    ic_flaw_statistics: [red, 'warning + bars'],
  },
  'services/test-report/img': { ic_test_report: [violet, 'flask'] },
  'services/test-report-2/img': { ic_new_test_report: [violet, 'flask + check'] },
  'services/model/img': { ic_device_standing_book_service_module: [violet, 'book'] },
  'services/fire-asset-manage/img': { ic_fire_asset_manage: [red, 'flame + wrench'] },
  'services/power-switch/img': { ic_power_switch: [red, 'power'] },
  'services/prepay/img': { ic_industrial_park: [green, 'meter'], ic_account: [gold, 'wallet'] },
  'services/analysis-report/img': { ic_iot: [teal, 'chip'], ic_analysis_report: [teal, 'doc chart'] },
  'services/test-period/img': { ic_test_period: [violet, 'flask + cycle'] },
  'services/power-start-stop/img': { ic_power_start_stop: [orange, 'knife'] },

  'tabs/mine/img': {
    ic_notice: [blue, 'bell'],
    ic_version: [blue, 'upgrade'],
    ic_message: [blue, 'message'],
    ic_service_protocol: [blue, 'doc lines'],
    ic_privacy: [blue, 'lock'],
    ic_delete_account: [blue, 'user + cross'],
    ic_sign_out: [blue, 'exit'],
  },
  'tabs/preview/img': { ic_scan: ['#FFFFFF', 'frame beam'], ic_qr_code: ['#FFFFFF', 'code'] },
};

/** Two pictures a tab, the second filled in for the selected one; the tab bar gives them their colour. */
const tabs = {
  'tabs/img': {
    endings: ['_blank', '_fill'],
    shapes: { ic_preview: 'home', ic_todo: 'clipboard rows', ic_alarm: 'bell', ic_news: 'news', ic_mine: 'user' },
  },
  'new-app/main/img': {
    endings: ['', '_active'],
    shapes: { ic_dashboard: 'gauge', ic_monitor: 'screen', ic_entrypoints: 'grid', ic_workspace: 'desk', ic_mine: 'user' },
  },
};

/** Drawn by components, in any size. */
const drawings = {
  SvgIcAlarm: [red, 'siren'],
  SvgIcAlarmHistory: [red, 'bell'],
  SvgIcHazard: [orange, 'warning'],
  SvgIcTransformer: [blue, 'transformer'],
  SvgIcDeviceConnectivity: [teal, 'antenna'],
  SvgIcCameraMonitor: [blue, 'video'],
  SvgIcHighPrecisionDeviceMonitor: [violet, 'pulse'],
  SvgIcUtilizeHours: [gold, 'clock'],
  SvgIcSystemEfficiency: [green, 'gauge'],
  SvgIcSettleIncome: [gold, 'coin'],
  SvgIcSettlement: [violet, 'doc lines'],
  SvgIcIncomeStatement: [teal, 'trend'],
};

/**
 * A key must equal the folder's key in `tiles` letter for letter, or the folder falls back to 44.
 * ic_notice comes out 24, 48 and 72 pixels wide for the three scales. Sizes count within their own
 * table: pv.js sets 30 for 'services/pv/img', yet ic_pv above stays at 44. Tabs ignore them and
 * are 26. A new size does not redraw files that exist already, because a plain run looks just for
 * missing ones; pass the start of their path to index.js to draw them again.
 */
const sizes = { 'tabs/mine/img': 24, 'tabs/preview/img': 24 };

// index.js takes `drawings` out and treats the rest as a table like those of the features, adding
// the scenes. In a tile, 'tag + yuan' is split at ' + ' into the shape tag and the sign yuan, with
// a circle of radius 6.4 about 18,18 cut from the tag to make room; 'calendar days' has no sign
// and lays two shapes over each other. The entries in `drawings` are split at spaces alone, so
// they must not have a sign: the plus would be looked up as a shape and fail. They are written
// anew on every run, even when no picture is missing.
module.exports = { tiles, tabs, drawings, sizes };
