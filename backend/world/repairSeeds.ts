/*
 * Seeds power repairs, PV repairs and fault records with about a year of invented history. casesOf
 * gives ages and times, oldest first, and the seeders derive status or result from the age, so
 * that unfinished work is found only among the newer ones. For both kinds of repair, storyOf then
 * turns the status into the people and times of the steps already taken. It relies on the sequence
 * in ORDER to tell how far an order has come.
 */
import { DAY, formatTime, HOUR, MINUTE } from './clock';
import { shareOfAge } from './dateLimit';
import { equipmentOf, type ClassName, type Equipment } from './equipment';
import type { FaultRecord, Order, PVRepair, Repair } from './flows/repairs';
import { crewOf, findUser, NEW_BRANCH, orgs, TOP_ORG, type User } from './organisations';
import { contactOf, placeOf } from './places';
import { seeded, type Chance } from './seeded';
import { demoFile } from './storage';
import type { Add } from './workflows';

type Trouble = [seen: string, cure: string, picture: string];

const troubles: Trouble[] = [
  ['低压出线开关跳闸，合闸后再次跳开', '出线电缆中间接头绝缘击穿，重做接头，耐压合格后送电', 'switchgear.jpg'],
  ['充电桩区域停电', '漏电保护器误动作，更换后试送正常', 'meter.jpg'],
  ['一层照明回路断电', '回路空开烧损，更换空开并紧固接线', 'switchgear.jpg'],
  ['变压器声音异常，温度偏高', '三相负荷不平衡，调整负荷并清理散热风道', 'transformer.jpg'],
  ['10kV 进线失电', '跌落式熔断器 B 相熔断，清除树障后更换熔丝', 'tower.jpg'],
  ['电容柜有焦糊味', '一组电容器鼓包，已退出并更换', 'switchgear.jpg'],
  ['电压偏低，设备频繁停机', '调整变压器分接开关，电压恢复正常', 'transformer.jpg'],
];

const solarTroubles: Trouble[] = [
  ['逆变器报绝缘阻抗低，已停机', '直流电缆外皮破损，更换后绝缘测试合格', 'panels.jpg'],
  ['并网断路器跳闸', '电网电压波动引起过压保护动作，检查无异常后合闸', 'switchgear.jpg'],
  ['两路组串电流为零', '直流接头烧熔，更换接头', 'panels.jpg'],
  ['大风后三块组件移位', '重新固定压块，更换一块破损组件', 'crack.jpg'],
  ['数据采集器离线', '电源模块损坏，更换后通信恢复', 'meter.jpg'],
];

const ratings = [
  { starLevel: '5', evaluateResult: '非常满意，堪称完美' },
  { starLevel: '5', evaluateResult: '到场很快，半天就恢复了生产' },
  { starLevel: '4', evaluateResult: '比较满意，仍可改善' },
  { starLevel: '3', evaluateResult: '一般，普普通通' },
];

const ORDER = ['gzsl', 'gzqx', 'gzgd', 'end'];
/**
 * Repeats are weights: half of the draws give 30, a third give 20 and a sixth give 10.
 */
const URGENCIES = ['30', '30', '30', '20', '20', '10'];

const account = (userNo: string) => findUser(userNo) as User;

/** From a year ago up to the last hour, ever closer together. The newest has the age 0; so many of the newest are of this week. */
function casesOf(count: number, ofThisWeek = 0) {
  // The linear part keeps the newest about three hours apart, and the fourth power stretches the
  // rest: of 84 cases, age 1 lies about 4 hours back, age 42 about 27 days and age 83 about 344
  // days.
  const sinceOf = (age: number) => HOUR + age * 3 * HOUR + (age / count) ** 4 * 350 * DAY;
  // One factor for all of the newest keeps their spacing in proportion. Of 84 cases, age 29 would
  // otherwise lie 8.6 days back, more than a week. When `ofThisWeek` is 0, no age is below it and
  // the factor is not applied.
  const share = shareOfAge(sinceOf(ofThisWeek));
  return Array.from({ length: count }, (_, at) => {
    const age = count - 1 - at;
    return { age, createdAt: Date.now() - Math.round(sinceOf(age) * (age < ofThisWeek ? share : 1)) };
  });
}

/** Some stations give more trouble than others. */
function stationPicker(className: ClassName, { pick, between }: Chance) {
  const all = equipmentOf(TOP_ORG, className);
  // First the list is cut to a random length of three or more, then a station is picked from that
  // part. The front of the list is in each cut and the end only in the longest, so orders gather
  // at the front.
  return () => pick(all.slice(0, between(3, all.length)));
}

const unitOf = ({ id, name, orgNo }: Equipment) => ({
  factoryId: String(id),
  factoryName: name,
  address: placeOf(orgNo).address,
  telephone: contactOf(orgNo)?.mobile,
});

interface Case {
  status: string;
  createdAt: number;
  acceptor: User;
  worker: User;
}

/** Who did what when, in all steps that the order has been through. */
function storyOf({ status, createdAt, acceptor, worker }: Case, { between }: Chance) {
  // The comparison is strict, so the step that an order still waits in leaves no fields: at gzgd,
  // gzsl and gzqx are past, but gzgd is not.
  const isPast = (step: string) => ORDER.indexOf(status) > ORDER.indexOf(step);
  // A story takes at most four paces, so a fifth of the order's age as the upper limit keeps each
  // time in the past. An order one hour old gets at most 12 minutes a pace and is closed within
  // 48.
  const pace = Math.min(between(20, 70) * MINUTE, Math.floor((Date.now() - createdAt) / 5));
  const after = (paces: number) => formatTime(createdAt + paces * pace);
  // prettier-ignore
  const fields: Order = {
    slrId: acceptor.userNo, slrName: acceptor.userName, slTime: after(0),
    ...(isPast('gzsl') && { fzrId: worker.userNo, fzrName: worker.userName, fzrPhone: worker.mobile }),
    ...(isPast('gzqx') && { arriveTime: after(1), debugTime: after(2.5) }),
    ...(isPast('gzgd') && { gdrId: acceptor.userNo, gdrName: acceptor.userName, gdTime: after(4) }),
  };
  // The paces stand in the sequence of ORDER and must agree with the times above: gzgd begins when
  // power is restored, after 3, and end comes with `gdTime`, after 4.
  const movedAt = createdAt + ([0, 0, 3, 4][ORDER.indexOf(status)] ?? 0) * pace;
  return { fields, isPast, restoredAt: after(3), filing: { author: acceptor.userNo, status, createdAt, movedAt } };
}

/** The newest wait for `demo` or for any dispatcher; some are the reports of `democustomer`, rated and not. */
export function seedRepairs(add: Add<Repair>): void {
  const random = seeded(1208);
  const { pick } = random;
  const [demo, customer] = [account('demo'), account('democustomer')];
  const crew = crewOf(TOP_ORG);
  const anyStation = stationPicker('FactoryStation', random);
  const [customers] = equipmentOf(customer.orgNo, 'FactoryStation');

  for (const { age, createdAt } of casesOf(84, 30)) {
    // Among the newest 30, each fifth order has ended and the others take one of the first three
    // statuses: age 0 is at gzsl, age 1 at gzqx, and age 4 has ended.
    const status = (age < 30 && age % 5 < 4 && ORDER[age % 3]) || 'end';
    const station = (age % 7 === 0 && customers) || anyStation();
    // A reported order has source 10, a picture and, if known, the reporter as its author. Only
    // those that ended and are older than age 30 get a rating: age 14 has ended but is unrated,
    // while age 35 is rated.
    const isReported = age % 7 === 0 || age % 4 === 0;
    const reporter = station === customers ? customer : contactOf(station.orgNo);
    const [acceptor, worker] = age < 4 ? [demo, demo] : [pick(crew), pick(crew)];
    const { fields, isPast, restoredAt, filing } = storyOf({ status, createdAt, acceptor, worker }, random);
    const [seen, cure, picture] = pick(troubles);
    const { latitude, longitude } = placeOf(station.orgNo);
    // prettier-ignore
    add({
      ...unitOf(station), contactname: reporter?.userName, telephone: reporter?.mobile, faultphenomenon: seen, gzqxAttachUrl: [],
      businesssource: isReported ? '10' : pick(['20', '30', '40']), urgencylevel: age ? pick(URGENCIES) : '30', ...(age > 0 && fields),
      ...(isReported && { attachUrl: [demoFile(picture)] }),
      ...(isPast('gzsl') && { repairdeptNo: worker.deptNo, repairdeptName: worker.deptName }),
      ...(isPast('gzqx') && {
        recoverpowerTime: restoredAt, repairrecord: cure, gzqxAttachUrl: [demoFile(picture)], fzrLatitude: latitude, fzrLongitude: longitude,
      }),
      ...(isReported && status === 'end' && age > 30 && pick(ratings)),
    }, { ...filing, author: (isReported && reporter?.userNo) || filing.author });
  }
}

/** Every station is served by its own branch. Some of the newest wait for `demonew`, or for `demo`. */
export function seedPVRepairs(add: Add<PVRepair>): void {
  const random = seeded(2416);
  const { pick } = random;
  const anyStation = stationPicker('EpowerSystem', random);
  const ofNewBranch = equipmentOf(NEW_BRANCH, 'EpowerSystem');

  for (const { age, createdAt } of casesOf(96)) {
    // Among the newest 64, seven in eight are under way: age 0 is at gzqx and age 2 at gzsl, but
    // age 7 has ended.
    const status = age < 64 && age % 8 < 7 ? (['gzqx', 'gzgd', 'gzsl', 'gzqx', 'gzgd'][age % 5] ?? 'end') : 'end';
    const station = age < 10 ? pick(ofNewBranch) : anyStation();
    const crew = crewOf(orgs.get(station.orgNo)?.parentNo ?? '');
    // Even ages go to `demonew` and odd ones to `demo`. The account is both acceptor and worker,
    // so it can take the order through all its steps.
    const own = age < 10 && account(age % 2 ? 'demo' : 'demonew');
    const [acceptor, worker] = [own || pick(crew), own || pick(crew)];
    const { fields, isPast, restoredAt, filing } = storyOf({ status, createdAt, acceptor, worker }, random);
    const [seen, cure, picture] = pick(solarTroubles);
    const photo = { uuid: `photo-${age}`, attachUrl: demoFile(picture), fileName: picture, createTime: restoredAt };
    // prettier-ignore
    add({
      ...unitOf(station), ...fields, contactName: contactOf(station.orgNo)?.userName, faultPhenomenon: seen, attachmentList: [],
      businessSource: pick(['20', '20', '30', '40']), urgencyLevel: pick(URGENCIES), createId: acceptor.userNo, createTime: fields.slTime,
      ...(isPast('gzsl') && { repairDeptNo: worker.deptNo, repairDeptName: worker.deptName }),
      ...(isPast('gzqx') && {
        recoverPowerTime: restoredAt, repairRecord: cure, repairManId: worker.userNo, repairManName: worker.userName, attachmentList: [photo],
      }),
    }, filing);
  }
}

/**
 * A result listed here replaces the cure in the description. 10 is not listed, so there the cure
 * is told.
 */
const pending: Record<string, string> = { 20: '已临时恢复供电，待备件到货后更换', 30: '需停电处理，已与用户另约时间' };

export function seedFaultRecords(add: Add<FaultRecord>): void {
  const random = seeded(1223);
  const { pick } = random;
  const crew = [account('demo'), ...crewOf(TOP_ORG)];
  const anyStation = stationPicker('FactoryStation', random);

  for (const { age, createdAt } of casesOf(48, 20)) {
    const station = anyStation();
    const { userNo, userName, mobile } = pick(crew);
    const [seen, cure] = pick(troubles);
    // Among the newest 20, age 1 gives 30 and age 3 gives 20, repeating by fours; even ages and
    // all older records give 10.
    const clResult = (age < 20 && ['10', '30', '10', '20'][age % 4]) || '10';
    // prettier-ignore
    add({
      ...unitOf(station), contactname: contactOf(station.orgNo)?.userName, clResult, clTime: formatTime(createdAt),
      clrId: userNo, clrName: userName, clrPhone: mobile, conditionState: `${seen}。${pending[clResult] ?? cure}。`,
    }, { author: userNo, createdAt });
  }
}
