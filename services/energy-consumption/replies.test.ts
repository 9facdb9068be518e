import { call } from '~/core/api/call';
import { sumOf } from '~/core/figure/arithmetic';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { getBalance, getCharges, getComparisons, getItemUse, getLosses, getRanking } from './analysis/endpoints';
import { getFee } from './home/endpoints';
import { getCurve, getElements, getFactories, getProductionRecords, getTeamDays, saveProductionRecords } from './state/endpoints';
import { indicatorRow } from './target/endpoints';

const backEnd = startLocalBackEnd();
const month = { daytype: 'month', time: '2026-03' };

let facid = '';
let now: jest.SpyInstance;
beforeEach(async () => {
  now = jest.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-03-18T09:30:00Z'));
  backEnd.signIn();
  facid = (await call(getFactories, {}))[0]!.id;
});
afterEach(() => now.mockRestore());

it("names the same kWh for a factory's month in every view", async () => {
  const fee = await call(getFee, { facid, daytype: 'month' });
  const curve = await call(getCurve, { type: 'queryPowerForDay', nodeId: facid, beginDate: '2026-03-01', endDate: '2026-03-31' });
  const range = { dateType: 'month', begin: '2026-03-01', end: '2026-03-18' };
  const balance = await call(getBalance, { dwbm: facid, eneType: 'power', item: 'power', subType: undefined, ...range });
  const tree = balance && 'name' in balance ? balance : undefined;
  const [whole] = await call(getLosses, { facid, energytype: '1', daytype: 'month', kssj: range.begin, jssj: range.end });
  const views = {
    tariff: fee.elec,
    curve: curve!.map(point => point.dl),
    year: [(await call(getCurve, { type: 'queryPowerForMonth', nodeId: facid, year: '2026' }))!.at(-1)!.dl],
    charges: (await call(getCharges, { ...month, sbid: facid })).map(charge => charge.datatotal),
    ranking: (await call(getRanking, { ...month, facid, energytype: '1' })).map(entry => entry.value),
    items: Object.values(await call(getItemUse, { ...month, facid })),
    comparison: [(await call(getComparisons, { ...month, sbid: facid, energytype: '1' }))!.hbdata![1]],
    root: [tree?.value],
    leaves: tree!.children!.flatMap(section => section.children!.map(machine => machine.value)),
    delivered: [whole!.cxele],
  };
  expect(fee.elecAmount).toBeGreaterThan(0);
  expect(Object.entries(views).filter(([, values]) => !(Math.abs(sumOf(values)! - fee.elecAmount!) < 0.2))).toEqual([]);
  expect(whole!.jxele).toBeGreaterThan(fee.elecAmount!);
});

it('sets a day that has just begun against as much of the day before', async () => {
  now.mockReturnValue(Date.parse('2026-03-17T16:20:00Z'));
  const { hbdata } = (await call(getComparisons, { daytype: 'day', time: '2026-03-18', sbid: facid, energytype: '1' }))!;
  expect(Number(hbdata![1]) / Number(hbdata![0])).toBeCloseTo(1, 0);
});

it("moves the product's and the team's figures with a saved output", async () => {
  const cpid = (await call(getElements, {}))[0]!.children[0]!.children[0]!.id;
  const figures = async () => {
    const { datas } = await call(indicatorRow('querygczbdwcp'), { ...month, cpid, classname: 'CP' });
    const teams = await Promise.all(['11', '12'].map(team => call(getTeamDays, { facid, time: month.time, bzid: `110001-bz${team}` })));
    return [datas[1], teams.flat().find(day => day.date === '2026-03-02')!.dwcpnh].map(Number);
  };
  const [before] = await figures();
  const { uuid, sjcl, sjcz } = (await call(getProductionRecords, { facid, cpid, time: month.time })).find(
    one => one.date === '2026-03-02',
  )!;
  await call(saveProductionRecords, { scrbdata: [{ uuid, sjcl: Number(sjcl) * 2, sjcz }] });
  expect(await figures()).toEqual([expect.closeTo(before! / 2), expect.closeTo(before! / 2)]);
});

it("gives no curve of another customer's factory", async () => {
  backEnd.signIn('democustomer');
  expect(await call(getCurve, { type: 'queryLoadForHour', nodeId: facid, date: '2026-03-18' })).toBeUndefined();
});
