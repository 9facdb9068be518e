import { fullAddressOf } from './addresses';
import { DAY, dayNumber, formatTime, HOUR, MINUTE, startOfDay } from './clock';
import { demoTable } from './demoTable';
import { seedOf } from './noise';
import { childOrgs, demoAccounts, findUser, NEW_BRANCH, OrgType, TOP_ORG, users, UserState, type User } from './organisations';
import { placeOf } from './places';
import { seeded } from './seeded';
import { demoFile } from './storage';

export interface CheckIn {
  uuid: string;
  user: User;
  /** As the phone told it: "YYYY-MM-DD HH:mm:ss". */
  time: string;
  /** A code of ZBGL_QDLX. */
  type: string;
  latitude: number;
  longitude: number;
  address: string;
  remark?: string;
  photos: string[];
}

const DAYS = 28;

const works = [
  { type: '10', remark: '高低压室巡视完毕，设备运行正常', photos: ['switchgear.jpg', 'meter.jpg'] },
  { type: '10', remark: '变压器测温正常，无渗漏油', photos: ['transformer.jpg'] },
  { type: '20', remark: '已到达现场，正在查找故障点', photos: ['tower.jpg'] },
  { type: '30', remark: '按计划消缺，已做好安全措施', photos: ['crack.jpg'] },
  { type: '40', remark: '已接班，无遗留事项', photos: [] },
  { type: '50', remark: '屋面作业，已完成安全交底', photos: ['panels.jpg'] },
];

const isDemoAccount = ({ userNo }: User) => demoAccounts.some(([no]) => no === userNo);

/** Two of the crews of the head office and of each branch, and the demo accounts that check in. */
function fieldStaff() {
  const offices = [TOP_ORG, ...childOrgs(TOP_ORG).map(({ orgNo }) => orgNo)];
  const crews = [...users.values()].filter(
    user => user.deptName.endsWith('班') && user.userState === UserState.valid && !isDemoAccount(user),
  );
  return [
    ...offices.flatMap(office => crews.filter(({ orgNo }) => orgNo === office).slice(0, 2)),
    ...['demo', 'demonew', 'demomfa'].flatMap(userNo => findUser(userNo) ?? []),
  ];
}

/** A day's round among the customers of the user's branch; the head office lies in the city of the first one. */
function roundOf(user: User, day: number): CheckIn[] {
  const { pick, between, chance } = seeded(seedOf(user.userNo) + dayNumber(day) * 7919);
  const customers = childOrgs(user.orgNo === TOP_ORG ? NEW_BRANCH : user.orgNo).filter(({ orgType }) => orgType === OrgType.consumer);
  const visits = Array.from({ length: between(isDemoAccount(user) ? 1 : 0, 3) }, (_, at) => {
    const site = placeOf(pick(customers).orgNo);
    const near = (degrees: number) => Number((degrees + between(-400, 400) / 1e6).toFixed(6));
    const [latitude, longitude] = [near(site.latitude), near(site.longitude)];
    const { type, remark, photos } = pick(works);
    return {
      uuid: `qd-${user.userId}-${dayNumber(day)}-${at}`,
      user,
      time: formatTime(day + (7.5 + 3.5 * at) * HOUR + between(0, 90) * MINUTE),
      type,
      latitude,
      longitude,
      address: fullAddressOf([longitude, latitude]),
      remark: chance(0.6) ? remark : undefined,
      photos: chance(0.6) ? photos.map(demoFile) : [],
    };
  });
  return visits.filter(({ time }) => time <= formatTime(Date.now()));
}

/** The last weeks; today's check-ins of the demo accounts are left to whoever tries the app. */
export const checkIns = demoTable(() =>
  fieldStaff().flatMap(user =>
    Array.from({ length: DAYS }, (_, ago) => (ago === 0 && isDemoAccount(user) ? [] : roundOf(user, startOfDay() - ago * DAY))).flat(),
  ),
);
