/*
 * Fills the demo with patrol tasks, each handed to the caller's add function, oldest first. One
 * seeder gives stations a year of finished patrols and some open ones; the other serves four lines
 * from a table of stocks, with people added for each step a task has passed. Fixed seeds decide
 * people and sites while dates count back from now, so the demo stays recent. Draws depend on
 * their order: one more in the middle changes all that follow. Except for DN, findings are left
 * out here.
 */
import { range, sortBy } from 'es-toolkit';

import { DAY, formatTime, HOUR, startOfDay, timeOf, wallClock } from './clock';
import { codesOf } from './codes';
import { shareOfAge } from './dateLimit';
import { equipmentOf, type ClassName, type Equipment } from './equipment';
import { crewOf, findUser, NEW_BRANCH, orgs, TOP_ORG, type User } from './organisations';
import { checkItemGroups, type Patrol, type PatrolLine } from './patrolRecords';
import { contactOf } from './places';
import { seeded, type Chance } from './seeded';
import { demoFile } from './storage';
import { weatherAt } from './weather';
import type { Add } from './workflows';

/**
 * The role becomes the start of both keys: 'xsr' gives xsrId and xsrName.
 */
const named = (role: 'xsr' | 'qrr' | 'shr' | 'gdr', { userNo, userName }: User) => ({ [`${role}Id`]: userNo, [`${role}Name`]: userName });

const planned = (patroller: User, planner: User, time: number): Patrol => ({
  ...named('xsr', patroller),
  xsrTelephone: patroller.mobile,
  bzrName: planner.userName,
  bzTime: formatTime(time),
});

/** What is noted on the spot, beside the findings. */
function walked({ orgNo }: Equipment, confirmer: User, time: number): Patrol {
  const { sky, temperature } = weatherAt(orgNo, time);
  return {
    weather: sky === '阴' ? '多云' : sky,
    temp: temperature.toFixed(0),
    ...named('qrr', confirmer),
    qrrTelephone: confirmer.mobile,
    qrTime: formatTime(time),
    fjQrr: demoFile('signature.png'),
  };
}

// prettier-ignore
const occasions = [
  ['6', '定期巡视', '配电房月度巡视'], ['5', '临时巡视', '变压器红外测温'], ['5', '临时巡视', '雨后电缆沟专项检查'], ['7', '特殊巡视', '节前保电巡视'],
] as const;

/** Each station under contract has had its monthly patrol for a year, some have had more, and the next ones are planned. */
export function seedDistributionPatrols(add: Add<Patrol>): void {
  const { pick, between, chance } = seeded(1211);
  const demo = findUser('demo') as User;
  const crew = crewOf(TOP_ORG);
  // Keeps the first two of every five stations: of ten, those at 0, 1, 5 and 6.
  const stations = equipmentOf(TOP_ORG, 'FactoryStation').filter((_, at) => at % 5 < 2);
  const now = Date.now();

  // The current month is included, so some of these visits lie in the future until the filter
  // below drops them.
  const done = range(12).flatMap(monthsAgo => {
    const first = timeOf(wallClock(now).startOf('month').subtract(monthsAgo, 'month'));
    return stations.flatMap((station, at) =>
      [occasions[0], ...(chance(at < 6 ? 0.6 : 0.15) ? [pick(occasions.slice(1))] : [])].map(occasion => {
        // At most 27 days are added, so that a visit stays within its month even in February.
        const time = first + between(0, 27) * DAY + between(9, 15) * HOUR;
        return { station, occasion, time, createdAt: time - 2 * HOUR, patroller: pick(crew), isDone: true };
      }),
    );
  });
  const share = shareOfAge(stations.length * 3 * HOUR);
  // Two visits fall on each coming day, at 9:00 and 14:00: stations 0 and 1 tomorrow, 2 and 3 the
  // day after. Creation goes back three hours more per station, scaled by share. The demo account
  // gets station 1 and every third from 0, so it has work of its own.
  const open = stations.map((station, at) => ({
    station,
    occasion: occasions[at % 3 === 1 ? 1 + (at % 2) : at === 8 ? 3 : 0] ?? occasions[0],
    time: startOfDay(now) + (1 + Math.floor(at / 2)) * DAY + (at % 2 ? 14 : 9) * HOUR,
    createdAt: now - Math.floor((at + 1) * 3 * HOUR * share),
    patroller: at % 3 === 0 || at === 1 ? demo : pick(crew),
    isDone: false,
  }));

  // Finished visits from the last four days are dropped as well, and sorting mixes the two kinds
  // into one order of creation.
  for (const visit of sortBy([...done.filter(({ time }) => time < now - 4 * DAY), ...open], ['createdAt'])) {
    const { station, occasion, time, createdAt, patroller, isDone } = visit;
    const [tourProperty, tourPropertyName, bz] = occasion;
    // The planner also stands in as confirmer where the station's organisation has no contact.
    const planner = pick(crew);
    // prettier-ignore
    const task = {
      factoryId: String(station.id), factoryName: station.name, tourTypeName: '配电房巡视', tourProperty, tourPropertyName, bz, tourTime: formatTime(time),
      ...planned(patroller, planner, createdAt), ...(isDone && walked(station, contactOf(station.orgNo) ?? planner, time + HOUR)),
    };
    // Confirmation comes an hour after the visit, and the task's last move has to carry that same
    // time.
    add(task, { author: planner.userNo, status: isDone ? '4' : '1', createdAt, movedAt: isDone ? time + HOUR : createdAt });
  }
}

/**
 * Distribution has its own seeder above, whose tasks name nobody for the steps shr and gdr.
 */
type ReviewedLine = Exclude<PatrolLine, 'distribution'>;

interface Stock {
  seed: number;
  /** Whose people patrol, and whose sites. */
  orgNo: string;
  /** Some tasks wait for this account at every step. */
  account: string;
  /**
   * Tasks take these kinds in turn by age, so two entries get half of the tasks each.
   */
  sites: [className: ClassName, tourTypeName: string][];
}

// prettier-ignore
const stocks: Record<ReviewedLine, Stock> = {
  safeProduction: { seed: 1212, orgNo: TOP_ORG, account: 'demo', sites: [['Substation', '变电设备'], ['SDLine', '输电线路']] },
  standard: { seed: 1213, orgNo: TOP_ORG, account: 'demo', sites: [['Line', '配网设备'], ['Substation', '变电设备']] },
  pv: { seed: 1214, orgNo: TOP_ORG, account: 'demo', sites: [['EpowerSystem', '光伏设备']] },
  dn: { seed: 1215, orgNo: NEW_BRANCH, account: 'demonew', sites: [['EpowerSystem', '光伏设备']] },
};

// prettier-ignore
const purposes: Record<string, string> = {
  10: '检查设备外观、声响及表计指示', 20: '大风、暴雨后检查设备受损情况', 30: '夜间检查接头发热及放电现象', 40: '跳闸后查找故障点', 50: '重大活动期间保电巡视', 80: '业主反映发电量偏低，现场核查',
};

/** The states of the newest tasks, the newest first; all before them are finished. The first six wait for the line's account. */
const latestStates = ['1', '1', '2', '3', '1', '2', '0', '1', '3', '2', '1', '0'];
/**
 * Has to stay above the number of latest states for finished tasks to exist: with twelve of those,
 * ages 12 to 31 are finished.
 */
const COUNT = 32;

/**
 * For DN the site itself stands in factoryId. The other lines put the organisation there and the
 * site in xslxId, by which missingFindings later knows that a route is wanted.
 */
function siteOf(line: ReviewedLine, site: Equipment, age: number): Patrol {
  const org = orgs.get(site.orgNo);
  if (line === 'dn') return { factoryId: String(site.id), factoryName: site.name };
  return { factoryId: org?.orgNo, factoryName: org?.orgName, xsfwName: site.name, xslxId: String(site.id), xslxsfsm: age % 4 !== 1 };
}

function brokenItems({ pick, chance }: Chance) {
  // Drawn from the first group, the panels, because the picture below shows panels.
  const item = pick(checkItemGroups[0]?.children ?? []);
  const finding = {
    description: `${item.name}有破损`,
    danger: '影响发电效率',
    suggestion: '安排更换',
    errorpicurls: [demoFile('panels.jpg')],
  };
  return chance(0.7)
    ? {
        errorDevList: [{ ...item, ...finding, isBroken: true }],
        jlContent: `${item.name}有破损，已拍照记录`,
        xsxjContent: '建议本月内安排更换',
      }
    : { errorDevList: [], jlContent: '无', xsxjContent: '设备运行正常' };
}

/** Of the last five months, ever closer together. */
export function seedReviewedPatrols(line: ReviewedLine, add: Add<Patrol>): void {
  const { seed, orgNo, account, sites } = stocks[line];
  const random = seeded(seed);
  const crew = crewOf(orgNo);
  const types = codesOf(line === 'dn' ? 'DNPXS_XSXZ' : 'AQSCXS_XSXZ');
  const places = sites.map(([className, tourTypeName]) => ({ tourTypeName, all: equipmentOf(orgNo, className) }));

  for (let age = COUNT - 1; age >= 0; age--) {
    const status = latestStates[age] ?? '4';
    // Compares text, which works as long as every state is a single digit.
    const isPast = (step: string) => status > step;
    // The account stands at the very step the task waits for, others at the steps before: at age
    // 3, with status '3', it is gdr, while xsr and shr are drawn from the crew.
    const whoAt = (step: string) => (step === status && age < 6 ? (findUser(account) as User) : random.pick(crew));
    const [planner, member, confirmer] = [random.pick(crew), random.pick(crew), random.pick(crew)];
    const { tourTypeName, all = [] } = places[age % places.length] ?? {};
    const site = random.pick(all);
    // Even ages take the first type, odd ones go through the list: ages 1, 3 and 5 take entries 0,
    // 1 and 2, starting over at its end.
    const type = types[age % 2 ? ((age - 1) / 2) % types.length : 0];
    // The cube stretches the gaps towards the past: age 0 is 2 hours old, age 16 about 28 days and
    // age 31 about 135.
    const createdAt = Date.now() - Math.round(2 * HOUR + age * 20 * HOUR + (age / COUNT) ** 3 * 120 * DAY);
    // A visit comes at most 34 hours after creation. The youngest walked task, age 2, is over 42
    // hours old, so its visit lies in the past; a state beyond '1' at age 0 or 1 could put one in
    // the future.
    const time = isPast('1') ? startOfDay(createdAt) + DAY + 10 * HOUR : Date.now();
    const day = formatTime(time, 'YYYY-MM-DD');

    // prettier-ignore
    const task: Patrol = {
      ...siteOf(line, site, age), xslxName: `${site.name}巡视线路`, tourTypeName, tourProperty: type?.value, tourPropertyName: type?.name,
      tourContent: purposes[type?.value ?? ''], tourTime: day, xscyId: member.userNo, xscyName: member.userName,
      ...planned(whoAt('1'), planner, createdAt),
      ...(isPast('1') && { ...walked(site, confirmer, time), ...named('shr', whoAt('2')) }),
      ...(isPast('1') && line === 'dn' && { startTime: day, endTime: day, ...brokenItems(random) }),
      ...(isPast('2') && { shjlFlag: '1', shMemo: '记录完整，同意归档', ...named('gdr', whoAt('3')) }),
      ...(isPast('3') && { gdjlFlag: '1', gdMemo: '资料齐全，已归档' }),
    };
    add(task, { author: planner.userNo, status, createdAt, movedAt: isPast('1') ? time : createdAt });
  }
}
