/*
 * Fills each business line with made-up flaws whose times count back from now. `seedFlaws` decides
 * for each flaw its status, station, people and timing, `storyOf` turns that into the record's
 * fields, and `unitOf` adds the unit it belongs to. The result goes to the `add` callback together
 * with author, status and times. The draws for a line come from one generator made with that
 * line's seed, so adding, dropping or reordering a draw changes the flaws that come after it.
 */
import { DAY, formatTime, HOUR, MINUTE, startOfDay, wallClock } from './clock';
import { nameOfCode } from './codes';
import { shareOfAge } from './dateLimit';
import { childrenOf, equipmentOf, type ClassName, type Equipment } from './equipment';
import type { Flaw } from './flows/flaws';
import { crewOf, findUser, orgs, TOP_ORG, type User } from './organisations';
import { seeded, type Chance } from './seeded';
import { demoFile } from './storage';
import type { Add } from './workflows';

/**
 * Keys both `stocks` here and the flows in flows/flaws. 'distribution' is handled apart in several
 * places: its unit is a station instead of an organisation, its flaws are not reviewed, and it
 * gets the extra old flaws.
 */
export type Line = 'distribution' | 'safeProduction' | 'standard' | 'pv';

/**
 * The class decides which devices can have the trouble, and the texts follow the flaw from finding
 * to cure. A station that is to have flaws needs at least one device of a class listed in
 * `troubles`, or `storyOf` has nothing to pick from.
 */
type Trouble = [className: ClassName, found: string, cause: string, cure: string, picture: string];

// prettier-ignore
const troubles: Trouble[] = [
  ['PowerTransformer', '油位偏低，高压侧套管有渗油痕迹', '套管密封垫老化', '更换密封垫并补油至正常油位', 'transformer.jpg'],
  ['PowerTransformer', '温控器无显示，风机不启动', '温控器电源板损坏', '更换温控器，风机试运行正常', 'transformer.jpg'],
  ['Bay', '柜内母排接头发热，红外测温 78℃', '连接螺栓松动', '打磨接触面并紧固螺栓，复测 36℃', 'switchgear.jpg'],
  ['Bay', '柜门指示灯不亮', '指示灯烧毁', '更换指示灯', 'switchgear.jpg'],
  ['Breaker', '储能指示不到位', '储能弹簧卡涩', '清洁并润滑操作机构，分合闸试验正常', 'switchgear.jpg'],
  ['MainTransformer', '呼吸器硅胶变色超过三分之二', '硅胶受潮失效', '更换硅胶并补充油杯', 'transformer.jpg'],
  ['GridBreaker', 'SF6 压力接近告警值', '充气接头微漏', '更换接头密封圈并补气', 'switchgear.jpg'],
  ['Disconnector', '触头发热，红外测温 85℃', '触指弹簧疲劳', '更换触指并涂导电膏', 'switchgear.jpg'],
  ['Tower', '绝缘子表面有闪络痕迹', '绝缘子积污', '更换绝缘子串', 'tower.jpg'],
  ['Tower', '基础保护帽开裂', '雨水冲刷，基础沉降', '重新浇筑保护帽', 'tower.jpg'],
  ['PoleSwitch', '引线距树枝不足 1 米', '通道内树木生长过快', '修剪树障', 'tower.jpg'],
  ['PoleTransformer', '低压桩头护罩脱落', '护罩老化', '加装绝缘护罩', 'transformer.jpg'],
  ['Inverter', '绝缘阻抗低，雨后频繁告警', '直流电缆外皮破损', '更换破损电缆，绝缘测试合格', 'panels.jpg'],
  ['Inverter', '散热风扇异响', '风扇轴承磨损', '更换散热风扇', 'panels.jpg'],
];

/**
 * What sets one business line's flaws apart from another's.
 */
interface Stock {
  seed: number;
  /**
   * Also the scale of the age curve in `seedFlaws`: a larger count spreads more flaws over the
   * same year.
   */
  count: number;
  /** What its flaws are found in: the class, with the code that the line has for it. */
  sites: [className: ClassName, assetType?: string][];
  /**
   * The code list that turns the site's asset type into its name. Without it the records get
   * neither asset type nor the default `shFlag`.
   */
  classCodes?: string;
}

// prettier-ignore
const stocks: Record<Line, Stock> = {
  distribution: { seed: 1201, count: 64, sites: [['FactoryStation']] },
  safeProduction: { seed: 1202, count: 28, sites: [['Substation', 'BD'], ['SDLine', 'SD']], classCodes: 'AQSCXS_SBLX' },
  standard: { seed: 1203, count: 26, sites: [['Substation', 'BD'], ['Line', 'PW']], classCodes: 'SQSCXS_SBLX' },
  pv: { seed: 1204, count: 24, sites: [['EpowerSystem', 'NBQ']], classCodes: 'SQGFFLAW_SBLX' },
};

/**
 * Time allowed by flaw level, added to the time of finding to give `clqxDate`: level 20 is due
 * after one day, level 30 after thirty days, level 10 after six months.
 */
const TIME_TO_MEND: Record<string, [number, 'day' | 'month']> = { 10: [6, 'month'], 20: [1, 'day'], 30: [30, 'day'] };
/**
 * Does two jobs in `storyOf`, so its order matters: it tells which steps lie behind a status, and
 * its first five places stand for reporter, reviewer, receiver, worker and acceptor.
 */
const ORDER = ['QXTB', 'QXSH', 'QXSB', 'QXXQ', 'QXYS', 'END'];

/** The PV stations' devices have a line of their own, and what users have added has no past. */
const devicesIn = ({ id }: Equipment): Equipment[] =>
  childrenOf(id).flatMap(child => (child.className === 'EpowerSystem' || child.since ? [] : [child, ...devicesIn(child)]));

/**
 * For distribution the unit is the site itself, its id kept as text, which the flow turns back
 * into a number to look the station up. For pv it is the parent of the site's organisation, for
 * the others that organisation itself. If none is found, both fields stay undefined.
 */
function unitOf(line: Line, site: Equipment) {
  if (line === 'distribution') return { factoryId: String(site.id), factoryName: site.name };
  const org = orgs.get(line === 'pv' ? (orgs.get(site.orgNo)?.parentNo ?? '') : site.orgNo);
  return { factoryId: org?.orgNo, factoryName: org?.orgName };
}

/**
 * The decisions taken before a story is told; `storyOf` fills in the rest by chance.
 */
interface Case {
  status: string;
  site: Equipment;
  /** What it may be found in; all of the site unless given. */
  devices?: Equipment[];
  /** Has the present step. */
  handler: User;
  crew: readonly User[];
  /**
   * Whether the flaw took the way through review. It must be true for the statuses QXSH and QXSB,
   * whose people are written only then.
   */
  reviewed: boolean;
  foundAt: number;
  /** The time that each step took. */
  pace: number;
}

/** The fields of all steps that the flaw has been through. */
function storyOf(
  { status, site, devices = devicesIn(site), handler, crew, reviewed, foundAt, pace }: Case,
  { pick, chance }: Chance,
): Flaw {
  // Strictly later, so the present step's own results stay unset. At QXYS (place 4) the fields of
  // QXXQ (place 3) are there, those of QXYS are not.
  const isPast = (step: string) => ORDER.indexOf(status) > ORDER.indexOf(step);
  // Whoever holds the present step must be `handler`, since the flow reads the handler from these
  // fields. The others are drawn one by one, so a person can have several roles. At END the
  // handler lands in the sixth place, which is dropped, and all five come from the crew.
  const [reporter, reviewer, receiver, worker, acceptor] = ORDER.map(step => (step === status ? handler : pick(crew)));
  const [className, found, cause, cure, picture] = pick(troubles.filter(([of]) => devices.some(device => device.className === of)));
  // Drawn after the trouble and from its class alone, so that the text and picture fit the device.
  const device = pick(devices.filter(other => other.className === className));
  // Repeats are weights: level 10 has three chances in six, level 30 two and level 20 one.
  const level = pick(['10', '10', '10', '30', '30', '20']);
  // A flaw waiting at QXSB must have been escalated; one already past it was so in four cases of
  // ten. The escalation's `sbFlag` is spread after the 'false' of the passed review and has to
  // stay there to replace it.
  const escalated = reviewed && (status === 'QXSB' || (isPast('QXSB') && chance(0.4)));

  // prettier-ignore
  return {
    assetId: String(device.id), assetName: device.name, flawLevel: level, flawLevelName: nameOfCode('FLAW_LEVEL', level), qxxxms: found,
    attachUrls: [demoFile(picture)], fxrname: reporter?.userName, fxDate: formatTime(foundAt), tbDate: formatTime(foundAt + Math.min(5 * MINUTE, pace)),
    clqxDate: wallClock(foundAt).add(...(TIME_TO_MEND[level] ?? [0, 'day'])).format('YYYY-MM-DD HH:mm:ss'),
    tbDeptNo: reporter?.deptNo, tbDeptName: reporter?.deptName, tbrId: reporter?.userNo, tbrName: reporter?.userName,
    arrangeXqrId: worker?.userNo, arrangeXqrName: worker?.userName,
    ...(reviewed && { shFlag: 'true', shFlagName: '是', bmshrId: reviewer?.userNo, bmshrName: reviewer?.userName, bmshrPhone: reviewer?.mobile }),
    ...(reviewed && isPast('QXSH') && { bmshjg: '1', bmshjgName: '通过', shExplain: '情况属实，请尽快安排消缺', sbFlag: 'false', sbFlagName: '否' }),
    ...(escalated && { sbFlag: 'true', sbFlagName: '是', sbshrId: receiver?.userNo, sbshrName: receiver?.userName, sbshrPhone: receiver?.mobile }),
    ...(escalated && isPast('QXSB') && { ldshjg: '1', ldshjgName: '通过', sbExplain: '同意，结合停电计划处理' }),
    ...(isPast('QXXQ') && {
      xqqxAssetId: String(device.id), xqqxAssetName: device.name, xqqxReason: cause, clqksm: cure, xqjg: '10', xqjgName: nameOfCode('FLAW_XQJG', '10'),
      xqTime: formatTime(foundAt + pace, 'YYYY-MM-DD HH:mm'), xqrId: worker?.userNo, xqrName: worker?.userName,
      postYsrId: acceptor?.userNo, postYsrName: acceptor?.userName,
    }),
    ...(isPast('QXYS') && {
      ysjr: '1', ysjrName: '合格', ysrId: acceptor?.userNo, ysrName: acceptor?.userName, ysqk: '现场复查，设备运行正常',
      ysTime: formatTime(foundAt + 2 * pace, 'YYYY-MM-DD HH:mm'),
    }),
  };
}

/** The first station's first transformer gave trouble for years, until a year ago. */
function seedOldTrouble(crew: readonly User[], add: Add<Flaw>): void {
  // A generator of its own keeps these flaws from shifting the draws of the main series.
  const random = seeded(1205);
  const [site] = equipmentOf(TOP_ORG, 'FactoryStation');
  const devices = equipmentOf(TOP_ORG, 'PowerTransformer').slice(0, 1);
  // Makes 45 flaws, oldest first, or none if there is no station.
  for (let age = 44; site && age >= 0; age--) {
    // Fifteen days apart: age 44 lies 1060 days before today and age 0 lies 400 days before, at a
    // minute between 8:00 and 17:00.
    const foundAt = startOfDay() - (400 + age * 15) * DAY + random.between(8 * 60, 17 * 60) * MINUTE;
    const pace = random.between(4, 20) * HOUR;
    const story = storyOf({ status: 'END', site, devices, handler: random.pick(crew), crew, reviewed: false, foundAt, pace }, random);
    add(
      { ...unitOf('distribution', site), ...story },
      { author: story.tbrId ?? '', status: 'END', createdAt: foundAt, movedAt: foundAt + pace },
    );
  }
}

/** From a year ago up to the last hours, ever closer together. The old ones are mostly done; some of the newest wait for `demo`. */
export function seedFlaws(line: Line, add: Add<Flaw>): void {
  const { seed, count, sites, classCodes } = stocks[line];
  const random = seeded(seed);
  // The cast relies on the user list holding `demo`.
  const demo = findUser('demo') as User;
  const crew = crewOf(TOP_ORG);
  if (line === 'distribution') seedOldTrouble(crew, add);
  // Some stations give more trouble than others.
  const places = sites.map(([className, assetType]) => ({ assetType, all: equipmentOf(TOP_ORG, className).filter((_, at) => at % 4 < 2) }));
  // Distribution flaws are never reviewed, so the two review steps are missing from its list.
  const open = line === 'distribution' ? ['QXXQ', 'QXYS', 'QXTB'] : ['QXXQ', 'QXSH', 'QXYS', 'QXSB', 'QXTB'];
  // Three rounds through the open steps: the newest 9 flaws for distribution, the newest 15 for
  // the other lines.
  const recent = open.length * 3;
  // Turns a flaw's index, 0 being the newest, into how long ago it was found. The cube bunches the
  // flaws near the present, and the last term keeps neighbours at least two hours apart. With a
  // count of 64, index 0 gives 3 hours and index 32 gives 45 days plus 67 hours.
  const sinceOf = (age: number) => 3 * HOUR + (age / count) ** 3 * 360 * DAY + age * 2 * HOUR;
  // Only this line has statistics.
  const [share, older] =
    line === 'distribution' ? [shareOfAge(sinceOf(recent)), ['END']] : [1, ['END', 'END', 'END', 'END', 'END', 'QXXQ']];

  for (let age = count - 1; age >= 0; age--) {
    const isRecent = age < recent;
    const status = isRecent ? (open[age % open.length] ?? 'END') : random.pick(older);
    const since = Math.round(sinceOf(age) * (isRecent ? share : 1));
    const { assetType, all } = random.pick(places);
    // A new limit for each flaw favours the front of the list: the first three stations can come
    // up every time, later ones only when the limit reaches them.
    const site = random.pick(all.slice(0, random.between(3, 16)));
    // The review steps need a reviewed flaw, and one not yet sent cannot be reviewed. For the rest
    // it is an even chance.
    const reviewed = line !== 'distribution' && (['QXSH', 'QXSB'].includes(status) || (status !== 'QXTB' && random.chance(0.5)));
    // At most a third of the flaw's age, because acceptance is dated two paces after the finding
    // and must not lie in the future. A flaw found 3 hours ago gets a pace of at most 1 hour and
    // is accepted at most 2 hours after it was found.
    const pace = Math.min(Math.round(since / 3), random.between(4, 24 * 40) * HOUR);
    const foundAt = Date.now() - since;
    // For distribution `demo` has the newest six, two at each open step. Elsewhere it has the even
    // ones among the newest ten; as there are five open steps, indexes 0, 2, 4, 6 and 8 meet each
    // step once.
    const handler = isRecent && age < open.length * 2 && (line === 'distribution' || age % 2 === 0) ? demo : random.pick(crew);
    const story = storyOf({ status, site, handler, crew, reviewed, foundAt, pace }, random);
    // Spread before the story, so that a reviewed flaw's `shFlag` of 'true' replaces this 'false'.
    const classed = classCodes && { assetType, assetTypeName: nameOfCode(classCodes, assetType), shFlag: 'false', shFlagName: '否' };
    add(
      { ...unitOf(line, site), ...classed, ...story },
      { author: story.tbrId ?? '', status, createdAt: foundAt, movedAt: foundAt + pace },
    );
  }
}
