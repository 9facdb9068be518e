/*
 * Keeps the demo's test reports, their sub-reports and the uploaded files in memory, and fills
 * them with examples. `seed` goes through the same `addReport` and `addSubReport` as other
 * callers, so examples are numbered like the rest. Since `addReport` itself asks for the table,
 * the table must already be in place while `seed` runs. The values of a sub-report follow the
 * records of its scheme, and `translate` turns the codes among them into names.
 */
import { range } from 'es-toolkit';
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { DAY, formatTime, timeOf, wallClock } from '../clock';
import { demoTable } from '../demoTable';
import { equipment } from '../equipment';
import { findUser } from '../organisations';
import { seeded } from '../seeded';
import { recordsOf, testTypes } from './schemes';
import { Kind, type Model, type Occasion } from './schemeWords';
import { testedDevices, testers } from './testers';

export const statusNames = { '0': '填报', '1': '审核中', '2': '已审核' };

export interface SubReport {
  uuid: string;
  bh: string;
  sylx: string;
  sborgcmc: string;
  syrq: string;
  syjl: string;
  /**
   * Keys of `uploads`, not file names.
   */
  fjids: string[];
  /** By the ids of the scheme's records. */
  values: Map<string, string>;
}

export interface Report {
  uuid: string;
  bh: string;
  orgNo: string;
  status: keyof typeof statusNames;
  fields: Record<'khid' | 'khmc' | 'symc' | 'syrq' | 'username' | 'userno' | 'istrq', string>;
  /** The last verification: who, with what result, and why. */
  review?: { shr: string; shjg: string; shyj: string };
  children: SubReport[];
  /** Numbers are never given twice. */
  childrenMade: number;
}

interface Upload {
  name: string;
  type: string;
  /**
   * A function, so that the demo picture is read from disk when asked for and not when the table
   * is made.
   */
  content: () => BodyInit;
}

const DEMO_PHOTO = 'demo-transformer';

export const uploads = demoTable(() => {
  const content = () => readFileSync(join(__dirname, '../../pictures/transformer.jpg'));
  return new Map<string, Upload>([[DEMO_PHOTO, { name: '设备外观.jpg', type: 'image/jpeg', content }]]);
});

/**
 * `made` counts on its own instead of using the map's size, so a number would not come back if a
 * report left the map.
 */
const table = demoTable(() => ({ byId: new Map<string, Report>(), made: 0 }), seed);

/** In the order of their making. */
export const reports = () => table().byId;

export function addReport(orgNo: string, fields: Report['fields'], at = Date.now()): Report {
  // The third report made, dated July 2026, gets BG2026070003. The counter runs on across months,
  // and `at` decides only the month in the number.
  const bh = `BG${formatTime(at, 'YYYYMM')}${String(++table().made).padStart(4, '0')}`;
  const report: Report = { uuid: randomUUID(), bh, orgNo, status: '0', fields, children: [], childrenMade: 0 };
  reports().set(report.uuid, report);
  return report;
}

export function addSubReport(report: Report, content: Omit<SubReport, 'uuid' | 'bh'>): void {
  report.children.push({ ...content, uuid: randomUUID(), bh: `${report.bh}-${++report.childrenMade}` });
}

/** How a stored value reads, unit by unit. */
export function translate({ taglx, codelist }: Pick<Model, 'taglx' | 'codelist'>, value: string) {
  // Plain text has no entry here, so it passes through unchanged.
  const names: Record<string, (code: string) => string | undefined> = {
    [Kind.choice]: code => codelist?.find(other => other.value === code)?.name,
    [Kind.device]: code => equipment().get(Number(code))?.name,
    [Kind.user]: code => findUser(code)?.userName,
  };
  // Commas and empty units stay where they are, and a code without a name stands for itself. With
  // a code list of 合格 and 不合格, "1,,2" reads "合格,,不合格".
  return value.replace(/[^,]+/g, code => names[taglx]?.(code) ?? code);
}

function demoSubReport(sylx: string, occasion: Omit<Occasion, 'unit'>) {
  const records = recordsOf(sylx);
  const values = new Map(
    records.map(({ uuid, sample, demoUnits = 1 }) => [
      uuid,
      range(demoUnits)
        .map(unit => sample({ ...occasion, unit }))
        .join(','),
    ]),
  );
  // A scheme's first record is its subject, which names the sub-report. An unknown type has no
  // records and leaves the name empty.
  const [subject] = records;
  const sborgcmc = subject ? translate(subject, values.get(subject.uuid) ?? '') : '';
  return { sylx, sborgcmc, syrq: occasion.day, syjl: '合格', fjids: sylx === 'byq' ? [DEMO_PHOTO] : [], values };
}

const items = ['年度预防性试验', '增容交接试验', '停电检修试验', '大修后试验'];

function seed(): void {
  const chance = seeded(20262309);
  const stations = testedDevices('FactoryStation');
  const lastMonth = wallClock().startOf('month').subtract(1, 'month').add(10, 'hour');
  // Yesterday and today come three times each, enough for the three statuses.
  const recent = [5, 4, 3, 1, 1, 1, 0, 0, 0].map(ago => Date.now() - ago * DAY);
  // Offsets count from the 1st of last month, so 19 means the 20th. Five days ago is later than
  // that even on the 1st of a month, so times, and with them report numbers, rise.
  const times = [...[-40, -25, -9, 3, 11, 19].map(day => timeOf(lastMonth.add(day, 'day'))), ...recent];
  times.forEach((at, nth) => {
    const station = chance.pick(stations);
    const tester = chance.pick(testers());
    const day = formatTime(at, 'YYYY-MM-DD');
    const entered = { username: tester.userName, userno: tester.userNo, istrq: formatTime(at) };
    const report = addReport(
      station.orgNo,
      { khid: String(station.id), khmc: station.name, symc: chance.pick(items), syrq: day, ...entered },
      at,
    );
    // Each day has one in every status, and the newest has all types.
    for (const { id, on } of testTypes.filter((_, type) => nth === times.length - 1 || (nth + type) % 2 === 0)) {
      // A station without a device of the class is itself taken as the tested one.
      const [device = station] = testedDevices(on, station.orgNo);
      addSubReport(report, demoSubReport(id, { chance, station, device, tester, day }));
    }
    // Yesterday's reports are numbers 9, 10 and 11 here, which gives "2", "1" and "0".
    report.status = (['2', '1', '0'] as const)[nth % 3]!;
    if (report.status === '2') report.review = { shr: findUser('demomfa')?.userName ?? '', shjg: '1', shyj: '数据齐全，同意。' };
  });
}
