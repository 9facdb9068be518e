/*
 * Declares the features that can be opened, each with a key, a name, a route and mostly a
 * permission, and gathers part of them into groups. The application centre draws
 * `EntrypointGroups` and looks favourites up by key in the flat `Entrypoints`. Entrypoints outside
 * those groups are used through their own exports, as the dashboard tabs and the workspace cards
 * do. The keys are what is stored for a user's favourites, so a renamed key drops out of the
 * favourites saved under the old one.
 */
import type { ComponentType } from 'react';

import type { CatalogueItem } from '~/core/catalogue/catalogue';

import * as pictures from './entrypointPictures';

/** A feature of the new screens. */
export interface Entrypoint extends CatalogueItem {
  /**
   * Given to the router as it stands, so it may carry a query, as that of
   * `HighPrecisionDeviceMonitor` does.
   */
  route: string;
  /**
   * Without one, the tile draws a plain rounded square in its place.
   */
  icon?: ComponentType<{ size?: number }>;
}

/**
 * `more` is spread last, so it can add fields and would also override the first four.
 */
const entrypoint = (key: string, name: string, route: string, permission?: string, more?: Partial<Entrypoint>): Entrypoint => ({
  key,
  name,
  route,
  permission,
  ...more,
});

export const Alarm = entrypoint('Alarm', '实时告警', '/alarm', '/app/appssbj.htm', { icon: pictures.SvgIcAlarm });
export const AlarmHistory = entrypoint('AlarmHistory', '历史告警', '/alarm/history', '/alarmQuery/APPHistoryAlarm.htm', {
  icon: pictures.SvgIcAlarmHistory,
});

/**
 * The application centre looks a permission up as a whole string, so a leading slash, or the lack
 * of one, is part of it.
 */
export const PDOMDashboard = entrypoint('PDOMDashboard', '配电运维看板', '/pdom/dashboard', 'app/pdyw/aqgl.htm');
export const PDOMDeviceMonitor = entrypoint('PDOMDeviceMonitor', '实时监控', '/pdom/monitor', '/operational/pdjk/monitoringHome.htm');
/**
 * The path is that of `PDOMDeviceMonitor`, but the query belongs to the string too, which makes
 * this a permission of its own.
 */
export const Wiring = entrypoint('Wiring', '一次图', '/pdom/wiring', '/operational/pdjk/monitoringHome.htm?app=app&appToken=', {
  unavailable: true,
});
export const Hazard = entrypoint('Hazard', '隐患排查', '/hazards', 'app/pdyw/yhpc.htm', { icon: pictures.SvgIcHazard });
export const TransformerMonitor = entrypoint('TransformerMonitor', '变压器监控', '/transformer-monitor', 'app/pdyw/byqjk.htm', {
  icon: pictures.SvgIcTransformer,
});
export const DeviceConnectivity = entrypoint('DeviceConnectivity', '物联工况', '/device-connectivity', 'app/pdyw/gklb.htm', {
  icon: pictures.SvgIcDeviceConnectivity,
});
export const CameraMonitor = entrypoint('CameraMonitor', '视频监控', '/camera-monitor', '/easycamera/monitorPage.html', {
  icon: pictures.SvgIcCameraMonitor,
});
export const HighPrecisionDeviceMonitor = entrypoint(
  'HighPrecisionDeviceMonitor',
  '秒级曲线',
  '/pdom/device-monitor?variant=high-precision',
  'app/pdyw/mjqx.htm',
  { icon: pictures.SvgIcHighPrecisionDeviceMonitor },
);

export const PVDashboard = entrypoint('PVDashboard', '光伏看板', '/pv/dashboard', 'app/gfyy/gfgl.htm');
export const PVMonitor = entrypoint('PVMonitor', '光伏监测', '/pv/monitor', 'app/gfgl/dzjc.htm');
/**
 * `lyxs` are the initials of the name in pinyin, so the search finds it without Chinese input.
 */
export const UtilizeHours = entrypoint('UtilizeHours', '利用小时', '/EquivalentUtilizationHour', '/app/newdxxs.htm', {
  icon: pictures.SvgIcUtilizeHours,
  keywords: 'lyxs',
});
export const SystemEfficiency = entrypoint('SystemEfficiency', '系统效率', '/SystemEfficiency', '/app/newxtxlpm.htm', {
  icon: pictures.SvgIcSystemEfficiency,
  keywords: 'xtxl',
});
/**
 * The four kinds of order have no icon here: `orderKinds` pairs each with a picture, and the
 * workspace page adds the `stationId` to the route when a station is chosen.
 */
export const PVRepair = entrypoint('PVRepair', '抢修工单', '/tasks/pv-repair', '/app/newqiangxiugd.htm');
export const PVFlaw = entrypoint('PVFlaw', '缺陷工单', '/tasks/pv-flaw', '/app/newqxgd.htm');
export const PVPatrol = entrypoint('PVPatrol', '巡视工单', '/tasks/pv-patrol', '/app/newxsgd.htm');
export const PVClean = entrypoint('PVClean', '清洗工单', '/tasks/clean', '/app/pvcleanorder.htm');

export const PVSettleIncome = entrypoint('PVSettleIncome', '收益统计', '/pv-statement/settle-income', '/app/dbdf/sytj.htm', {
  icon: pictures.SvgIcSettleIncome,
});
export const PVSettleList = entrypoint('PVSettleList', '结算单', '/pv-statement/settlement', '/app/dbdf/jsd.htm', {
  icon: pictures.SvgIcSettlement,
});
export const PVIncomeStatement = entrypoint('PVIncomeStatement', '收益还原', '/pv-statement/income-statement', '/app/dbdf/syhy.htm', {
  icon: pictures.SvgIcIncomeStatement,
});

/**
 * No permission is passed for these three, so the field stays undefined.
 */
export const BasicElectricity = entrypoint('BasicElectricity', '基本电费', '/basic-electricity');
export const ElectricityConsumption = entrypoint('ElectricityConsumption', '电量电费', '/electricity-consumption');
export const PowerAdjustment = entrypoint('PowerAdjustment', '力调电费', '/power-adjustment');

export interface EntrypointGroup {
  key: string;
  name: string;
  /**
   * The order here is the order of the tiles within the group.
   */
  entrypoints: readonly Entrypoint[];
}

export const OPMS: EntrypointGroup = {
  key: 'OPMS',
  name: '配电运维',
  entrypoints: [Hazard, TransformerMonitor, DeviceConnectivity, CameraMonitor, HighPrecisionDeviceMonitor],
};
export const PV: EntrypointGroup = { key: 'PV', name: '光伏运营', entrypoints: [UtilizeHours, SystemEfficiency] };
export const PVStatement: EntrypointGroup = {
  key: 'PVStatement',
  name: '多边结算',
  entrypoints: [PVSettleIncome, PVSettleList, PVIncomeStatement],
};
/**
 * Holds only the history; the live `Alarm` is opened from the workspace page.
 */
export const AlarmCenter: EntrypointGroup = { key: 'AlarmCenter', name: '告警中心', entrypoints: [AlarmHistory] };
/** Not in the application centre: its screens are opened by their addresses. */
export const ElectricityFee: EntrypointGroup = {
  key: 'ElectricityFee',
  name: '电费管理',
  entrypoints: [BasicElectricity, ElectricityConsumption, PowerAdjustment],
};

/** What the application centre shows, in its order. */
export const EntrypointGroups: readonly EntrypointGroup[] = [OPMS, PV, PVStatement, AlarmCenter];
/**
 * Derived from the groups, so whatever is added to one can also become a favourite, and saved
 * favourites are read back in this order. An entrypoint placed in two groups would appear here
 * twice and repeat its key among the favourites.
 */
export const Entrypoints: readonly Entrypoint[] = EntrypointGroups.flatMap(({ entrypoints }) => entrypoints);
