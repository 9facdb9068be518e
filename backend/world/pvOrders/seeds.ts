/*
 * Fills three kinds of PV order, for cleaning, defects and patrols, by handing made-up records to
 * `add`. For the last two, casesOf settles station, age and stage, while cleanings take station
 * and day from lastCleanings; castOf names the people for all three. Each seeder writes the fields
 * that the stage has reached, so a rejected order still carries its handling and its review. The
 * seeds are fixed and the draws run in sequence, so an extra draw changes the orders after it.
 */
import { mapValues, sortBy } from 'es-toolkit';

import { DAY, formatTime, HOUR } from '../clock';
import type { ClassName, Equipment } from '../equipment';
import type { Cleaning, Defect, Patrol } from '../flows/pvOrders';
import { NEW_BRANCH, orgs, TOP_ORG, type User } from '../organisations';
import { contactOf, placeOf } from '../places';
import { seeded, type Chance } from '../seeded';
import { partsOf, stationsUnder } from '../solarStations';
import { demoFile } from '../storage';
import { weatherAt } from '../weather';
import type { Add } from '../workflows';
import { lastCleanings } from './cleaningPlan';
import { patrolItemCodes } from './patrolCatalogue';
import { demoAccountOf, reviewersOf, staffOf } from './staff';

type Stage = 'open' | 'rejected' | 'handled' | 'accepted';

const dayText = (time: number) => formatTime(time, 'YYYY-MM-DD');
const unitOf = ({ id, name }: Equipment) => ({ factoryId: String(id), factoryName: name });

/** Every station is served by its own branch. Two orders in three wait for the demo's account there. */
function castOf(station: Equipment, orderType: string, { pick, chance }: Chance) {
  const branch = orgs.get(station.orgNo)?.parentNo ?? TOP_ORG;
  // When the demo account is chosen, it is both worker and acceptor, so that one user can handle
  // an order and then accept it. Otherwise each is drawn separately, and one person may fill
  // several places.
  const own = chance(2 / 3) && demoAccountOf(branch);
  const crew = staffOf(branch).filter(({ deptName }) => /运维|抢修/.test(deptName));
  return { author: pick(crew), worker: own || pick(crew), mate: pick(crew), acceptor: own || pick(reviewersOf(branch, orderType)) };
}

/**
 * Indexed by age modulo 7: the newest order, of age 0, is open, age 3 is rejected, age 5 accepted,
 * and age 7 is open again.
 */
const STAGES: Stage[] = ['open', 'handled', 'open', 'rejected', 'handled', 'accepted', 'open'];

/** The oldest first. Every third is of the branch with the new screens. */
function casesOf(count: number, orderType: string, random: Chance) {
  const [all, ofNewBranch] = [stationsUnder(TOP_ORG), stationsUnder(NEW_BRANCH)];
  return Array.from({ length: count }, (_, at) => {
    const age = count - 1 - at;
    const station = random.pick(age % 3 === 0 ? ofNewBranch : all);
    // Steps of 7 hours outweigh the jitter of up to one, which keeps the list oldest first. The
    // whole day taken off leaves room for the steps that are dated up to 20 hours after creation,
    // so that none lies in the future.
    const createdAt = Date.now() - DAY - age * 7 * HOUR - random.between(0, HOUR);
    return { station, createdAt, stage: STAGES[age % STAGES.length] ?? 'open', ...castOf(station, orderType, random) };
  });
}

/**
 * A rejected order goes back to the status in which it is handled: for a cleaning, open and
 * rejected both give 10, handled gives 20 and accepted 30.
 */
const statusAt = (stage: Stage, [handle, verify, finish]: [string, string, string]) =>
  ({ open: handle, rejected: handle, handled: verify, accepted: finish })[stage];

const person = ({ userNo, userName }: User) => ({ value: userNo, convertValue: userName });
const plainItems = (values: Record<string, string | undefined>) => mapValues(values, value => ({ value }));

export function seedCleanings(add: Add<Cleaning>): void {
  const random = seeded(2710);
  const done = lastCleanings().map(({ station, day, isAccepted }, at) => {
    // Six stations in a row give handled, handled, accepted, rejected, handled, accepted. The test
    // for 3 cannot hit an accepted one, as those leave 2 or 5.
    const stage: Stage = isAccepted ? 'accepted' : at % 6 === 3 ? 'rejected' : 'handled';
    return { station, day, stage, createdAt: day - 3 * DAY + (9 + (at % 7)) * HOUR };
  });
  // A station whose cleaning is handled or rejected gets no second order; one whose cleaning was
  // accepted, or that lastCleanings leaves out, gets an open one. Stations are compared by
  // identity, so both lists must hold the same objects.
  const planned = stationsUnder(TOP_ORG)
    .filter(station => !done.some(other => other.station === station && other.stage !== 'accepted'))
    .map((station, at) => ({
      station,
      day: Date.now() + (2 + (at % 5)) * DAY,
      stage: 'open' as const,
      createdAt: Date.now() - (5 + 9 * at) * HOUR,
    }));

  for (const { station, day, stage, createdAt } of sortBy([...done, ...planned], ['createdAt'])) {
    const { author, worker, acceptor } = castOf(station, 'PVCLEAN', random);
    const contact = contactOf(station.orgNo);
    const content = random.pick(['清洗全部屋面组件，清理组件下沿积泥', '组件积灰明显，安排水洗', '清除鸟粪和落叶，水洗全部组件']);
    // For an open order this is false, which spreads to nothing below and so leaves out the whole
    // report of the work. For the others `day` is the start of a day, so the weather is that of
    // 10:00.
    const weather = stage !== 'open' && weatherAt(station.orgNo, day + 10 * HOUR);
    const isPassed = stage === 'accepted';
    // prettier-ignore
    const items = {
      epower: { value: String(station.id), convertValue: station.name }, cleaner: person(worker), acceptor: person(acceptor),
      ...plainItems({ address: placeOf(station.orgNo).address, contact: contact?.userName, contactPhone: contact?.mobile, planTime: dayText(day), content }),
      ...(weather && { realCleaner: person(worker), ...plainItems({
        weather: weather.sky, temperature: String(Math.round(weather.temperature)), startTime: dayText(day), endTime: dayText(day),
        record: '低压水枪配合软毛刷清洗，组件无破损', files: demoFile('panels.jpg'),
      }) }),
      ...((isPassed || stage === 'rejected') && { reviewer: person(acceptor), ...plainItems({
        flag: isPassed ? 'T' : 'F', suggesstions: isPassed ? '清洗到位，发电量明显回升' : '北侧两排组件仍有水渍，请补洗',
      }) }),
    };
    add({ ...unitOf(station), items }, { author: author.userNo, createdAt, status: statusAt(stage, ['10', '20', '30']) });
  }
}

const defects: [on: ClassName, seen: string, cause: string, cure: string, picture: string][] = [
  ['Inverter', '散热风扇异响，机内温度偏高', '风扇轴承磨损', '更换风扇，清理风道', 'switchgear.jpg'],
  ['Inverter', '一路组串电流明显偏低', '两块组件隐裂', '更换组件，复测电流正常', 'crack.jpg'],
  ['Inverter', '清晨多次报绝缘阻抗低', '直流接头进水', '更换接头并做防水处理', 'panels.jpg'],
  ['COMMMETER', '显示屏缺划，读数困难', '液晶屏老化', '更换电表并核对底数', 'meter.jpg'],
  ['WeatherStation', '辐照数据长时间不变', '传感器被鸟粪遮挡', '清洁传感器，加装驱鸟刺', 'panels.jpg'],
];

export function seedDefects(add: Add<Defect>): void {
  const random = seeded(2713);
  // Of 42 cases the oldest, of age 41, is open and at most 24 + 287 + 1 = 312 hours old, or 13
  // days. Its deadline after 14 days is still ahead; with many more cases, open orders would be
  // overdue.
  for (const { station, createdAt, stage, author, worker, acceptor } of casesOf(42, 'DEFECT', random)) {
    const [on, seen, cause, cure, picture] = random.pick(defects);
    const device = random.pick(partsOf(station, on));
    const [assetId, assetName] = [String(device.id), device.name];
    const after = (hours: number) => formatTime(createdAt + hours * HOUR);
    const isPassed = stage === 'accepted';
    // prettier-ignore
    const { record } = add({
      ...unitOf(station), queryType: 'gf', assetId, assetName, flawLevel: random.pick(['10', '10', '10', '20', '30']), qxxxms: seen,
      fxrname: author.userName, fxDate: after(-1).slice(0, -3), clqxDate: `${dayText(createdAt + 14 * DAY)} 18:00`,
      tbDeptNo: author.deptNo, tbDeptName: author.deptName, tbrId: author.userNo, tbrName: author.userName, tbDate: after(0),
      arrangeXqrId: worker.userNo, arrangeXqrName: worker.userName, postYsrId: acceptor.userNo, postYsrName: acceptor.userName,
      ...(stage !== 'open' && {
        xqjg: '10', xqqxAssetId: assetId, xqqxAssetName: assetName, xqrId: worker.userNo, xqrName: worker.userName, xqTime: after(6),
        xqqxReason: cause, clqksm: cure,
      }),
      ...((isPassed || stage === 'rejected') && {
        ysjr: isPassed ? '20' : '10', ysrId: acceptor.userNo, ysrName: acceptor.userName, ysTime: after(20),
        ysqk: isPassed ? '运行正常' : '现场复查问题仍在，请重新处理',
      }),
    }, { author: author.userNo, createdAt, status: statusAt(stage, ['QXXQ', 'QXYS', 'END']) });
    // The photo is named after the record's uuid, which is known only once `add` has returned, so
    // the attachment is set afterwards.
    const [id, url] = [`${record.uuid}-photo`, demoFile(picture)];
    record.attachmentList = [
      {
        uuid: id,
        fileId: id,
        ywType: 'flaw',
        ywUuid: record.uuid,
        attachUrl: url,
        humbnailUrl: url,
        fileName: picture,
        createTime: after(0),
      },
    ];
  }
}

/**
 * Each code must be among patrolItemCodes, or a patrol would describe a finding without any item
 * marked as faulty. For example, 4.2 is the item on fans and air ducts, which a clogged filter
 * fails.
 */
const findings: [code: string, remark: string, picture: string][] = [
  ['1.1', '东侧三排组件积灰较重', 'panels.jpg'],
  ['1.2', '一块组件玻璃碎裂', 'crack.jpg'],
  ['4.2', '进风口滤网堵塞', 'switchgear.jpg'],
];

export function seedPatrols(add: Add<Patrol>): void {
  const random = seeded(2716);
  // An open patrol is planned for 12 days after its creation. The oldest open one has age 37 and
  // is at most 24 + 259 + 1 = 284 hours old, so its 288 hours are not over yet.
  for (const { station, createdAt, stage, author, worker, mate, acceptor } of casesOf(40, 'INSPECT', random)) {
    const contact = contactOf(station.orgNo);
    const walkedAt = createdAt + 5 * HOUR;
    const { sky, temperature } = weatherAt(station.orgNo, walkedAt);
    const [faulty, remark, picture] = random.pick(findings);
    const devErrors = patrolItemCodes.map(code =>
      code === faulty ? { code, itemStatus: '1', remark, errorpicurls: [demoFile(picture)] } : { code, itemStatus: '0' },
    );
    const isPassed = stage === 'accepted';
    // prettier-ignore
    add({
      ...unitOf(station), address: placeOf(station.orgNo).address, contactname: contact?.userName, telephone: contact?.mobile,
      tourTime: dayText(stage === 'open' ? createdAt + 12 * DAY : walkedAt), bz: random.pick(['月度例行巡视', '大风天气后特殊巡视', '季度全面巡视']),
      xsrId: worker.userNo, xsrName: worker.userName, xsrTelephone: worker.mobile, xscyId: mate.userNo, xscyName: mate.userName,
      ysrId: acceptor.userNo, ysrName: acceptor.userName, bzrId: author.userNo, bzrName: author.userName, bzTime: dayText(createdAt),
      ...(stage !== 'open' && {
        devErrors, weather: sky, temp: String(Math.round(temperature)), startTime: dayText(walkedAt), endTime: dayText(walkedAt),
        jlContent: `${remark}，已拍照记录`, xsxjContent: '其余设备运行正常，建议尽快安排消缺', cljgFjUrls: [demoFile('panels.jpg')],
        qrrFj: demoFile('signature.png'), qrTime: formatTime(walkedAt),
      }),
      ...((isPassed || stage === 'rejected') && {
        shjlFlag: isPassed ? '1' : '0', shrId: acceptor.userNo, shrName: acceptor.userName, shMemo: isPassed ? '记录完整' : '缺少汇流箱内部照片，请补充',
      }),
    }, { author: author.userNo, createdAt, status: statusAt(stage, ['1', '2', '4']) });
  }
}
