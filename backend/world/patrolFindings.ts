/*
 * Makes up what a patrol task has to check and what was found there. The work starts in
 * missingFindings, which looks up the site and chooses between a station's reports and a route of
 * single devices. A walking time is handed down through both branches: with it come readings and
 * possible troubles, without it the same structure comes out with blank or absent values. Chance
 * is seeded from the task's number and passed along, so the order of the draws decides the
 * outcome, and an added draw changes those after it.
 */
import { chunk, mapValues } from 'es-toolkit';

import { formatTime, MINUTE, timeOf } from './clock';
import { allBelow, equipment, type ClassName, type Equipment } from './equipment';
import type { Patrol, RoutePoint } from './patrolRecords';
import { readingOf } from './readings';
import { seeded, type Chance } from './seeded';
import { demoFile } from './storage';
import { weatherAt } from './weather';

// What a task of the demo has to check and, once it has been walked, what was found.

const read = (device: Equipment, tag: string, time?: number) =>
  (time && readingOf(device, tag, time)?.toFixed(tag === 'GEN_PFt' ? 2 : 1)) || '';

/**
 * The readings map the label on the screen to the tag that is read from the device.
 */
type Part = [name: string, readings: Record<string, string>, items: string[]];

const currents = { 'A相电流(A)': 'GEN_Ia', 'B相电流(A)': 'GEN_Ib', 'C相电流(A)': 'GEN_Ic' };

/**
 * A class without an entry here, such as COMMTERM, still gets a cabinet, but with an empty list of
 * parts.
 */
const partsByClass: Partial<Record<ClassName, Part[]>> = {
  Bay: [
    ['断路器', currents, ['分合闸指示', '储能指示', '接头温度']],
    ['柜体', {}, ['柜门指示灯', '异响异味', '孔洞封堵']],
  ],
  COMMMETER: [['电能表', { '有功功率(kW)': 'GEN_Pt', 功率因数: 'GEN_PFt' }, ['表计显示', '铅封']]],
  PowerTransformer: [
    ['本体', { ...currents, '负载率(%)': 'GEN_LoadRate' }, ['运行声响', '套管外观']],
    ['冷却装置', {}, ['风机', '温控器']],
  ],
};

/**
 * A fault shows in two places: the cabinet's own state and the item 柜门指示灯. That item exists for
 * class Bay, so a fault on another class would mark the cabinet without any item to explain it.
 * Values are empty strings while there is no time or no reading.
 */
function cabinetOf(device: Equipment, time: number | undefined, isFaulty = false) {
  const finding = { errDescribe: `柜门指示灯不亮（${device.name}）`, errHarm: '无法直观判断运行状态', errAdvice: '更换指示灯' };
  return {
    assetName: device.name,
    state: isFaulty ? '异常' : '正常',
    subAssetList: (partsByClass[device.className] ?? []).map(([subassetName, readings, items]) => ({
      subassetId: String(device.id),
      subassetName,
      subassetDataList: Object.entries(readings).map(([name, tag]) => ({ name, value: read(device, tag, time) })),
      subassetStateList: items.map(name =>
        isFaulty && name === '柜门指示灯'
          ? { name, state: '异常', ...finding, fjUuids: [demoFile('switchgear.jpg')] }
          : { name, state: '正常' },
      ),
    })),
  };
}

const states = (byName: Record<string, string>) => Object.entries(byName).map(([assetName, state]) => ({ assetName, state }));

/** A temporary patrol takes the station as a whole; the others go through it in two to five parts. */
function reportsOf(station: Equipment, isBrief: boolean, time: number | undefined, { pick, chance, between }: Chance) {
  const ofClass = (className: ClassName) => allBelow(station).filter(device => device.className === className);
  // The first bay that counts becomes the incoming one, so the order of allBelow matters here.
  // Bays with neither root nor load are left out of the patrol.
  const [incoming, ...feeders] = ofClass('Bay').filter(({ root, load }) => root ?? load);
  const main = [...ofClass('COMMMETER').slice(0, 1), ...(incoming ? [incoming] : []), ...ofClass('PowerTransformer')];
  // Ten feeders and a draw of 3 give a size of 4, so sections of 4, 4 and 2. Rounding up can give
  // fewer sections than drawn: five feeders and a draw of 4 make three. Without feeders the size
  // would be 0, which chunk refuses, hence the 1.
  const sections = isBrief ? [] : chunk(feeders, Math.ceil(feeders.length / between(1, 4)) || 1);
  const objects = [
    // The concentrator has nothing to be read or checked.
    { devName: isBrief ? station.name : '进线及主变', devices: [...main, ...ofClass('COMMTERM')] },
    ...sections.map((devices, at) => ({ devName: `低压${at + 1}区`, devices })),
  ];

  return objects.map(({ devName, devices }) => {
    const bays = devices.filter(({ className }) => className === 'Bay');
    // One bay at most is faulty in each section, and none before the walk or in a section without
    // bays.
    const faulty = time && bays.length > 0 && chance(0.3) ? pick(bays) : undefined;
    const cabinets = (...classes: ClassName[]) =>
      devices.filter(({ className }) => classes.includes(className)).map(device => cabinetOf(device, time, device === faulty));
    // The fault's texts are spread last, because they have to replace the 无 and 设备运行正常 set just
    // before. They repeat the wording of cabinetOf, so the two change together.
    return {
      devName,
      screenList: cabinets('COMMMETER', 'COMMTERM'),
      otherScreenList: cabinets('Bay'),
      powerTransformaterList: cabinets('PowerTransformer'),
      envList: states({ 室内卫生: '整洁', 屋顶墙面: '无漏水', 电缆沟: '无积水' }),
      toolList: states({ 绝缘手套: '完好', 验电器: '完好', 接地线: '完好', 灭火器: '完好' }),
      ...(time && { jlContent: '无', xsxjContent: '设备运行正常' }),
      ...(faulty && {
        jlContent: '已告知值班电工',
        xsxjContent: `1柜门指示灯不亮（${faulty.name}）\\无法直观判断运行状态\\更换指示灯;`,
        fjUuids: [demoFile('switchgear.jpg')],
      }),
    };
  });
}

/**
 * The first standard is the one that fails on a faulty device, so the trouble has to fit it:
 * 油位接近下限 goes with 油位油色.
 */
type PointKind = [cls: string, picture: string, trouble: string, standards: Record<string, string>];

// prettier-ignore
const pointKinds: Partial<Record<ClassName, PointKind>> = {
  MainTransformer: ['主变压器', 'transformer.jpg', '油位接近下限', { 油位油色: '油位在刻度范围内，油色透明', 运行声响: '声音均匀，无异响', 呼吸器: '硅胶变色不超过三分之二' }],
  GridBreaker: ['断路器', 'switchgear.jpg', 'SF6 压力偏低', { 气体压力: '指针在绿色区域', 位置指示: '与运行方式一致' }],
  Disconnector: ['隔离开关', 'switchgear.jpg', 'B相触头发热', { 触头: '接触良好，无发热变色', 绝缘子: '无裂纹，无放电痕迹' }],
  Busbar: ['母线', 'switchgear.jpg', '接头示温片变色', { 接头: '无松动，无过热', 支持绝缘子: '清洁，无破损' }],
  Tower: ['杆塔', 'tower.jpg', '基础保护帽开裂', { 基础: '无沉降，无开裂', 绝缘子: '无闪络痕迹', 通道: '无树障，无违章建筑' }],
  PoleSwitch: ['柱上开关', 'tower.jpg', '引线距树枝过近', { 引线: '连接牢固，安全距离足够', 分合指示: '清晰正确' }],
  PoleTransformer: ['配电变压器', 'transformer.jpg', '低压桩头护罩脱落', { 桩头: '护罩完好，无发热', 本体: '无渗漏油' }],
  Inverter: ['逆变器', 'panels.jpg', '散热风扇有异响', { 散热风扇: '运转正常，无异响', 运行指示: '无告警，无故障代码', 电缆接头: '无松动，无过热' }],
  Breaker: ['并网断路器', 'switchgear.jpg', '下桩头温度偏高', { 接线端子: '无松动，无过热', 位置指示: '在合闸位置' }],
};

// prettier-ignore
const tags = { ia: 'GEN_Ia', ib: 'GEN_Ib', ic: 'GEN_Ic', ua: 'GEN_Ua', ub: 'GEN_Ub', uc: 'GEN_Uc', pft: 'GEN_PFt', pt: 'GEN_Pt', supwh: 'GEN_SupWh' };

function pointOf(
  device: Equipment,
  [cls, picture, trouble, standards]: PointKind,
  time: number | undefined,
  isFaulty: boolean,
): RoutePoint {
  // Standards count as met ('1') before the walk too; '-1' marks the first one of a faulty device.
  // Where no temperature is measured, t is the air's plus 9, so 18 degrees outside gives 27.0.
  return {
    id: String(device.id),
    idbm: `SB${device.id}`,
    name: device.name,
    cls,
    zdslist: Object.entries(standards).map(([xsnr, jcbz], at) => ({ xsnr, jcbz, status: isFaulty && at === 0 ? '-1' : '1' })),
    // The grid's own devices measure nothing: they have only the temperature that was taken by hand.
    ...(time && {
      ...mapValues(tags, tag => read(device, tag, time)),
      t: read(device, 'GEN_T', time) || (weatherAt(device.orgNo, time).temperature + 9).toFixed(1),
    }),
    ...(isFaulty && { errorinfo: trouble, errorpicurls: [demoFile(picture)] }),
  };
}

const LONGEST_ROUTE = 12;

/**
 * Devices of a class without a point kind are passed over before the route is cut to its drawn
 * length, so they take up no stop.
 */
function routeOf(site: Equipment, { xslxsfsm, xsrName = '' }: Patrol, end: number | undefined, { between, pick }: Chance): Patrol {
  const stops = allBelow(site)
    .flatMap(device => {
      const kind = pointKinds[device.className];
      return kind ? [{ device, kind }] : [];
    })
    .slice(0, between(3, LONGEST_ROUTE));
  // Stops lie seven minutes apart and end before the confirmation: of five, the first is 35
  // minutes before it and the last 7.
  const timeAt = (at: number) => end && end - (stops.length - at) * 7 * MINUTE;
  // A draw equal to the number of stops matches none of them, and the route is then without
  // trouble.
  const faulty = end && between(0, stops.length);
  const xslxlist = stops.map(({ device, kind }, at) => pointOf(device, kind, timeAt(at), at === faulty));
  if (!end) return { xslxlist, curXslxIndex: 0, scanlist: [] };

  const found = xslxlist.find(({ errorinfo }) => errorinfo);
  // prettier-ignore
  const scanlist = (xslxsfsm ? xslxlist : []).map(({ id, name, cls }, at) => (
    { uuid: `${id}-${end}`, sbid: id, sbmc: name, sblx: cls, type: pick(['NFC', 'SCAN']), time: formatTime(timeAt(at) ?? end), user: xsrName }
  ));
  // The index stands one past the last point, which says that the whole route has been walked.
  return {
    xslxlist,
    curXslxIndex: xslxlist.length,
    scanlist,
    jlContent: found ? `${found.name}${found.errorinfo}，已汇报值班负责人` : '无',
    xsxjContent: found ? '其余设备运行正常，建议尽快安排消缺' : '设备运行正常',
  };
}

/** The reports or the route that a seeded task still lacks. They take readings, so they are made when the task is first read. */
export function missingFindings(task: Patrol): Patrol | undefined {
  // The route's id goes first: tasks that have one carry an organisation's number in factoryId,
  // which is no equipment id.
  const site = equipment().get(Number(task.xslxId ?? task.factoryId));
  // A task that already has either list is left as it is, so findings are not made twice.
  if (!site || task.reportList || task.xslxlist) return undefined;
  const chance = seeded(Number(task.taskNo?.slice(-3)));
  const time = task.qrTime ? timeOf(task.qrTime) : undefined;
  if (task.xslxId) return routeOf(site, task, time, chance);
  // Other sites without a route, such as those of the DN line, get nothing here: their findings
  // are seeded with the task.
  return site.className === 'FactoryStation' ? { reportList: reportsOf(site, task.tourProperty === '5', time, chance) } : undefined;
}
