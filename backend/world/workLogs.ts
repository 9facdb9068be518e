/*
 * Builds the work logs of the units: a blank one for an author, and a demo history of 62 days for
 * three organisations. The history starts from `blankLog` and lays the day's weather, handover
 * times and section texts over it. Trips are read from the ledger in `trips`, so a log and the
 * ledger tell the same story for a day.
 */
import { range } from 'es-toolkit';
import { randomUUID } from 'node:crypto';

import { DAY, formatTime, HOUR, MINUTE, SECOND, startOfDay, wallClock } from './clock';
import { demoTable } from './demoTable';
import { equipmentOf } from './equipment';
import { NEW_BRANCH, orgs, SALES_BRANCH, TOP_ORG, users, type User } from './organisations';
import { seeded } from './seeded';
import { trips } from './trips';
import { weatherAt } from './weather';

export type WorkLog = Record<string, string> & Record<'uuid' | 'orgNo' | 'tbrId' | 'tbTime' | 'rq', string>;

/** The numbered records of a log, by their fields. */
export const logSections = {
  xsgz: '巡视工作',
  sbqxqk: '设备缺陷情况',
  gzpzxqk: '工作票执行情况',
  dzczqk: '倒闸操作情况',
  sgtzjclqk: '事故跳闸及处理情况',
  gzjycqk: '故障及异常情况',
  yljdxqk: '遗留接地线（接地刀闸）情况',
  jsyssyqk: '解锁钥匙使用情况',
  sbwhqk: '设备维护情况',
  qt: '其他',
};

/**
 * The fields a person fills in, the sections included. `blankLog` sets them to empty strings
 * first, so that a new log lacks none of them.
 */
export const writtenFields = ['ywb', 'rq', 'xq', 'tq', 'twJssj', 'pwJssj', 'pwr', 'twr', 'yfbh', ...Object.keys(logSections)];

/**
 * The empty fields are spread first, as `ywb`, `rq` and `xq` are among them and get their values
 * below. The weekday is picked by number with Sunday as 0, so a Wednesday, 3, gives 三.
 */
export function blankLog(author: User, orgNo: string, at = Date.now()): WorkLog {
  return {
    ...Object.fromEntries(writtenFields.map(name => [name, ''])),
    uuid: randomUUID(),
    orgNo,
    orgName: orgs.get(orgNo)?.orgName ?? '',
    tbrId: author.userNo,
    tbrName: author.userName,
    tbTime: formatTime(at),
    ywb: author.deptName,
    rq: formatTime(at, 'YYYY-MM-DD'),
    xq: '日一二三四五六'.charAt(wallClock(at).day()),
  };
}

/** Today's log is still being kept. */
const oncePast = (time: number) => (time < Date.now() ? formatTime(time, 'YYYY-MM-DD HH:mm') : '');

/** What the ledger of trips holds for a unit's day. */
const tripsOn = (orgNo: string, day: string) =>
  [...trips().byId.values()]
    .filter(trip => trip.orgNo === orgNo && trip.tripTime.startsWith(day))
    .map(
      ({ tripTime, substationName, switchName, reason }) =>
        `${tripTime.slice(11, 16)} ${[substationName, switchName].join('')}跳闸：${String(reason)}。`,
    )
    .join('\n');

function demoLogsOf(orgNo: string): WorkLog[] {
  // Seeded by the organisation's number, so a unit draws the same sequence each time while units
  // differ from one another. The ids are random all the same.
  const chance = seeded(Number(orgNo));
  const crew = [...users.values()].filter(user => user.orgNo === orgNo && user.deptName.endsWith('运维一班')).reverse();
  const stations = equipmentOf(orgNo, 'FactoryStation');
  // 0 is today and 61 the oldest day.
  return range(62).map(ago => {
    // The crew takes turns. With three people, day 4 is written by index 1 and taken over from
    // index 2, who is also the author of day 5, the day before. The crew must not be empty, as a
    // remainder by 0 gives no index.
    const [author, before] = [ago, ago + 1].map(turn => crew[turn % crew.length]!) as [User, User];
    // The shift begins at 08:00 of that day.
    const start = startOfDay() - ago * DAY + 8 * HOUR;
    const isBusy = chance.chance(0.3);
    const station = chance.pick(stations).name;
    // A log is written between 17:00 and 17:40. Today's is capped at an hour ago, so at 15:00 it
    // says 14:00 at the latest; shortly after midnight the cap is midnight, which keeps the log on
    // today's date.
    return {
      ...blankLog(author, orgNo, Math.min(Math.max(startOfDay(), Date.now() - HOUR), start + 9 * HOUR + chance.between(0, 2400) * SECOND)),
      ...Object.fromEntries(Object.keys(logSections).map(name => [name, '无'])),
      tq: weatherAt(orgNo, start).sky,
      twJssj: oncePast(start + 30 * MINUTE),
      pwJssj: oncePast(start + 9 * HOUR),
      pwr: before.userName,
      twr: author.userName,
      yfbh: '正常运行方式，无变化。',
      xsgz: `例行巡视${station}，设备运行正常。`,
      sgtzjclqk: tripsOn(orgNo, formatTime(start, 'YYYY-MM-DD')) || '无',
      sbwhqk: isBusy ? `${station}清扫除尘，核对安全工器具。` : '无',
    };
  });
}

/** By id. A new log joins them with its first save. */
export const workLogs = demoTable(() => new Map([TOP_ORG, NEW_BRANCH, SALES_BRANCH].flatMap(demoLogsOf).map(log => [log.uuid, log])));
