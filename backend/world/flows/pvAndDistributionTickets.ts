/*
 * Defines three tickets, one for photovoltaic stations and two for distribution work, together
 * with the texts of their demo records. Each text function returns the ticket's fields with its
 * rows under `tables`. What it fills in depends on the steps passed: `xk` marks measures as
 * carried out and adds the day of work, `zj` adds the closing details. `periodOf` supplies that
 * day's fields, whose keys `daysOf` renames to suit the ticket.
 */
import { camelCase, mapKeys } from 'es-toolkit';

import { distributionFirst } from '~/services/safe-production-standard/kinds/distributionFirst';
import { distributionSecond } from '~/services/safe-production-standard/kinds/distributionSecond';
import { pvStationFirst } from '~/services/safe-production-standard/kinds/pvStationFirst';

import { formatTime, HOUR } from '../clock';
import { demoFile } from '../storage';
import { defineTickets } from '../tickets/defineTickets';
import type { Work } from '../tickets/seedTickets';
import { periodOf } from './workTickets';

/**
 * A list with one entry, as the `files` table expects rows.
 */
const pictured = (picture: string, fileName: string) => [{ attachUrl: demoFile(picture), fileName }];

/** One day of work, once that has been permitted. */
const daysOf = (work: Work, key: (snakeKey: string) => string = camelCase) =>
  work.hasPassed('xk') ? [mapKeys(periodOf(work), (_, name) => key(String(name)))] : [];

/**
 * Both tasks concern the same device. Until `xk` is passed, the measures are listed but not marked
 * as done, the first precaution has no addition and `mrksg` has no rows.
 */
function pvService(work: Work) {
  const { site, device, hasPassed } = work;
  // One flag for all measures: they turn from '0' to '1' together when `xk` is passed.
  const measure = (aqcsType: string, content: string) => ({ aqcsType, content, isExecute: hasPassed('xk') ? '1' : '0' });
  return {
    gzscmc: `${site.name} ${device.name}`,
    tables: {
      gzrw: ['停电检修、清灰', '接线端子紧固、绝缘测试'].map(job => ({ gzdd: `屋顶${device.name}处`, gznr: device.name + job })),
      aqcs: [
        measure('10', `断开${device.name}的电源开关`),
        measure('10', '断开各组串直流侧隔离开关'),
        measure('20', '在并网柜进线侧装设 01 号接地线'),
        measure('30', '在并网柜操作把手上悬挂“禁止合闸，有人工作！”标示牌'),
      ],
      zysx: [
        { zysx: '有光照时组件及直流电缆始终带电，作业前先验电', bcZysx: hasPassed('xk') ? '直流插头已做绝缘包封' : '' },
        { zysx: '屋顶作业系好安全带，不得踩踏组件和采光带', bcZysx: '' },
      ],
      mrksg: daysOf(work),
      files: pictured('panels.jpg', '作业现场.jpg'),
    },
  };
}

/**
 * The times follow one another from the start: for work from 8:00, the earth wires are removed at
 * 15:00, the end is reported at 15:30 and the ticket closes at 16:00, which is also the planned
 * end.
 */
function lineOutage(work: Work) {
  const { site, device, leader, crew, start, nth, hasPassed } = work;
  const measure = (aqcsType: string, content: string) => ({ aqcsType, content, isExecute: hasPassed('xk') ? '1' : '0' });
  // A time that isn't known before its step is passed; until then the field is empty text, not
  // missing.
  const timeOnce = (step: string, hours: number) => (hasPassed(step) ? formatTime(start + hours * HOUR) : '');
  // Goes into the table `gzrwd` for even `nth` only, so that the demo has tickets with and without
  // a work order. Its start time appears after `xk` and its end time after `zj`.
  const order = {
    taskNo: `RW${formatTime(start, 'YYYYMMDD')}01`,
    workTask: `${device.name}更换避雷器和引下线`,
    xzfzrName: crew[0]?.userName,
    startTime: timeOnce('xk', 0),
    endTime: timeOnce('zj', 7),
  };
  return {
    ...(hasPassed('zj') && {
      zjConfirmItem: crew.map(({ userName }) => userName).join(','),
      wgYccjdxzs: '2',
      wgReportMode: '电话',
      wgGzfzrId: leader.userNo,
      wgGzfzrName: leader.userName,
      wgReportTime: timeOnce('zj', 7.5),
      zjTime: timeOnce('zj', 8),
    }),
    teamName: leader.deptName,
    gzbryNum: String(crew.length),
    workPlace: `${site.name} ${device.name}`,
    workContent: '更换避雷器，紧固引线接头',
    permissionDevName: site.name,
    planWorkStartTime: formatTime(start),
    planWorkEndTime: formatTime(start + 8 * HOUR),
    otherDevName: '同杆架设的 0.4kV 线路带电',
    otherAqcsAndZysx: '登杆前核对线路名称和杆号，路口设专人看守',
    tables: {
      gzrwd: nth % 2 === 0 ? [order] : [],
      aqcs: [
        measure('10', `拉开${site.name}出线断路器，转检修`),
        measure('20', `拉开${device.name}两侧隔离开关`),
        measure('20', '在工作地段四周装设围栏，悬挂“从此进出”标示牌'),
      ],
      jdx: ['电源侧', '负荷侧'].map((side, at) => ({
        name: `${site.name}${device.name}${side}`,
        jdxNo: `PD-0${at + 1}`,
        installTime: timeOnce('xk', 0),
        dismantleTime: timeOnce('zj', 7),
      })),
      mrksg: daysOf(work),
      files: pictured('tower.jpg', '现场勘察.jpg'),
    },
  };
}

/**
 * The check runs without an outage, so it has no table of measures, just tasks, times and files.
 * The closing fields are left out altogether until `zj`. For `workTime` the first `_gz` in a key
 * loses its underscore before `camelCase`: `a_gz_b` becomes `agzB`, where plain `camelCase` would
 * give `aGzB`.
 */
function liveLineCheck(work: Work) {
  const { site, device, leader, crew, start, hasPassed } = work;
  return {
    ...(hasPassed('zj') && {
      xcjd: crew.map(({ userName }) => userName).join(','),
      wgTime: formatTime(start + 7.5 * HOUR),
      wggzfzrId: leader.userNo,
      wggzfzrName: leader.userName,
      zjBgfs: '当面',
      zjTime: formatTime(start + 8 * HOUR),
    }),
    bzName: leader.deptName,
    gzbryNumber: String(crew.length),
    gztjhaqcs: '不停电。与 10kV 带电部分保持 0.7 m 以上的距离，设专人监护',
    permissionDevName: site.name,
    tables: {
      task: ['红外测温', '接地电阻测量'].map(content => ({ location: `${site.name} ${device.name}`, content })),
      workTime: daysOf(work, key => camelCase(key.replace('_gz', 'gz'))),
      files: pictured('transformer.jpg', '现场勘察.jpg'),
    },
  };
}

/**
 * Has a step `js` that the other two lack, and takes the person for `zj` from `xk_tjzjr`, not from
 * `tjzjr`.
 */
const pvTickets = defineTickets({
  kind: pvStationFirst,
  code: 'PVM_YZGZP_LC',
  title: '光伏电站第一种工作票',
  prefix: 'GFYZ',
  about: ['epowersystem_name', 'dev_name'],
  whose: { qf: ['tjqfr'], js: ['tjjsr'], xk: ['tjxkr'], zj: ['xk_tjzjr'] },
  demo: { seed: 1601, atEachStep: 6, mostlyMine: true, site: 'EpowerSystem', textsOf: pvService },
});

/**
 * Shared by the two distribution tickets. `as const` keeps 'Line' a literal type, so the spread
 * object still fits the narrower type that `site` has.
 */
const onFeeder = { mostlyMine: true, hasDraft: true, site: 'Line' } as const;

/**
 * In `tells` the chosen issuer and permitter fill in only while the signed name is empty, so a
 * real signature isn't overwritten. `zjrName` has no such condition and follows `xkTjzjrName` each
 * time.
 */
const firstKindTickets = defineTickets({
  kind: distributionFirst,
  code: 'PDM_PDYZGZP_LC',
  title: '配电第一种工作票',
  prefix: 'PDYZ',
  about: ['work_place'],
  whose: { qf: ['tjqfr'], qz: ['tjgzfzr'], xk: ['tjxkr'], zj: ['xk_tjzjr'] },
  // It names the issuer and the permitter before they have signed.
  tells: ticket => ({
    ...(!ticket.qfrName && { qfrId: ticket.tjqfrId, qfrName: ticket.tjqfrName }),
    ...(!ticket.xkrName && { xkrId: ticket.tjxkrId, xkrName: ticket.tjxkrName }),
    zjrName: ticket.xkTjzjrName,
  }),
  demo: { ...onFeeder, seed: 1602, atEachStep: 4, textsOf: lineOutage },
});

const secondKindTickets = defineTickets({
  kind: distributionSecond,
  code: 'PDM_PDEZGZP_LC',
  title: '配电第二种工作票',
  prefix: 'PDEZ',
  about: ['permission_dev_name'],
  whose: { qf: ['tjqfr'], qz: ['tjqzr'], xk: ['tjxkr'], zj: ['tjzjr'] },
  // Repeats the planned times under keys that differ only in a lower-case `k` and `j`, and names
  // the first of the handlers as `lcclrId`; further handlers are left out.
  tells: ({ jhKssj, jhJssj }, [handler]) => ({ jhkssj: jhKssj, jhjssj: jhJssj, lcclrId: handler }),
  demo: { ...onFeeder, seed: 1603, atEachStep: 10, textsOf: liveLineCheck },
});

/**
 * The ticket definitions, gathered for whoever registers the flows.
 */
export default [pvTickets, firstKindTickets, secondKindTickets];
