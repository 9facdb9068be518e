/*
 * Answers for the maintenance book of machines: which machines there are, the days of upkeep and
 * repair of one, and the photos kept for those days. A book has two pages, `record` and `repair`,
 * and each maps a day to its photos; the photo handlers are built once for each page. Both
 * families of services share the handlers in `card` and differ in whether `query` counts its pages
 * from 0 or 1.
 */
import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { formatTime } from '../../world/clock';
import { thingUnder, type Thing } from '../../world/energyUnits';
import { sliceAt } from '../../world/periods';
import { addPhotos, bookOf, cycleOf, nextUpkeepOf, upkeepDaysOf, type Page } from '../../world/standingBook';
import { askedMachine, askedMachines, askedPage, askedTime } from './asked';
import { enBuild, enFactory } from './families';

/**
 * Positions are taken before the list is cut into pages, so the numbers run on from page to page:
 * the machine at index 20 is SB021.
 */
const entries = (firstPage: number) => (call: Call) => ({
  result: askedPage(call, [...askedMachines(call, 'dwbm').entries()], firstPage).map(([at, machine]) => ({
    id: machine.id,
    serialNumber: `SB${String(at + 1).padStart(3, '0')}`,
    deviceName: machine.name,
    maintenance: cycleOf(machine).name,
    nextMaintenanceDate: nextUpkeepOf(machine),
  })),
});

function upkeeps(call: Call) {
  const machine = askedMachine(call, 'dwbm');
  const days = upkeepDaysOf(machine, sliceAt('year', askedTime(call, 'year')));
  return { result: askedPage(call, days).map(date => ({ date, devId: machine.id, state: Number(bookOf(machine).record.has(date)) })) };
}

function repairs(call: Call) {
  const machine = askedMachine(call, 'dwbm');
  // The days start with the year, so a prefix selects them, and sorting them as text sorts them by
  // date.
  const days = [...bookOf(machine).repair.keys()].filter(day => day.startsWith(call.text('year')));
  return { result: askedPage(call, days.sort().reverse()).map(recordDate => ({ recordDate, devId: machine.id })) };
}

const photos = (page: Page) => (call: Call) => ({ result: bookOf(askedMachine(call, 'nodeId'))[page].get(call.text('date')) ?? [] });

const upload = (page: Page) => (call: Call) => {
  const machine = askedMachine(call, 'nodeId');
  const { imgs } = call.read({ imgs: z.array(z.object({ fileName: z.string(), url: z.string().min(1) })).min(1) });
  const time = askedTime(call, 'date');
  const day = formatTime(time, 'YYYY-MM-DD');
  // Both checks come before `addPhotos`, so a refused upload leaves the book as it was. A repair
  // may fall on any day up to now, a record needs a planned one.
  if (time > Date.now()) refuse('日期不能晚于今天');
  if (page === 'record' && !upkeepDaysOf(machine).includes(day)) refuse('该日没有维保计划');
  addPhotos(machine, page, day, imgs);
  return {};
};

/** All of them, or none. */
const remove = (page: Page) => (call: Call) => {
  const placesOf = (machine?: Thing) => (machine ? [...bookOf(machine)[page].values()] : []);
  // Repeated ids are dropped, since the second search would find nothing and `splice(-1, 1)` would
  // take the last photo of the day.
  const found = [...new Set(call.texts('records'))].map(id => {
    const isIt = ({ recordId }: { recordId: string }) => recordId === id;
    const ofDay = placesOf(thingUnder(call.user.orgNo, id.split('-')[0] ?? '')).find(all => all.some(isIt));
    return { ofDay: ofDay ?? refuse('附件不存在或已被删除'), isIt };
  });
  // This starts after every id has been found. The index is searched anew each time, because an
  // earlier removal from the same day shifts the rest.
  for (const { ofDay, isIt } of found) ofDay.splice(ofDay.findIndex(isIt), 1);
  return {};
};

const card = {
  record: upkeeps,
  repair: repairs,
  recordFiles: photos('record'),
  repairFiles: photos('repair'),
  recordUpload: upload('record'),
  repairUpload: upload('repair'),
  delRecordFiles: remove('record'),
  delRepairFiles: remove('repair'),
};

export default () => {
  enFactory('standingbook', { query: entries(0), ...card });
  enBuild('standingbook', { query: entries(1), ...card });
};
