import { call } from '~/core/api/call';
import { sumOf } from '~/core/figure/arithmetic';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { getBuildingShares, getComparison, getFees, getItemShares } from './analysis/endpoints';
import { trendOption } from './charts';
import { getQuotaCells, getRanking, loadOverview } from './department/endpoints';
import { getDiagrams } from './monitor/endpoints';
import { getBuildings, getDepartments } from './pickers/endpoints';
import { getReports } from './reports/endpoints';
import { getFactories, type Factory } from './state/endpoints';

const backEnd = startLocalBackEnd();
const february = { daytype: 'month', time: '2026-02' };
const options = { signal: new AbortController().signal };

let unit: Factory;
beforeEach(async () => {
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-03-18T09:30:00Z'));
  backEnd.signIn();
  unit = (await call(getFactories, {}))[0]!;
});
afterEach(() => jest.restoreAllMocks());

it("names the same kWh for a unit's month in every view, and in its report", async () => {
  const query = { sbid: unit.id, ...february };
  const departments = await loadOverview.load(query, options);
  const fees = (await call(getFees.Device, query)) ?? [];
  const buildings = await call(getBuildings, { sbid: unit.id });
  const floors = await Promise.all(buildings.map(({ id }) => call(getBuildingShares, { ...query, sbid: id })));
  const year = await call(getComparison.Device, { sbid: unit.id, daytype: 'year', time: '2026', eletype: '1' });
  const views = {
    items: (await call(getItemShares, query)).map(share => share.totalvalue),
    floors: floors.flat().map(share => share.totalvalue),
    departments: departments.shares.flatMap(share => share.values),
    ranks: (await call(getRanking, { ...query, eletype: 1, zbtype: 10 })).map(rank => rank.v),
    tariff: fees.flatMap(row => [row.data1, row.data2, row.data3, row.data4]),
    days: (await call(getComparison.Device, { ...query, eletype: '1' })).map(row => row.curdata),
  };
  const total = Number(year[1]?.curdata);
  expect(total).toBeGreaterThan(0);
  for (const [view, values] of Object.entries(views)) expect([view, sumOf(values)]).toEqual([view, expect.closeTo(total, 0)]);

  const [newest] = await call(getReports, { start: 0, limit: 1, dwbm: unit.id });
  const address = `http://localhost${new URL(newest!.url).pathname}`;
  expect(newest?.timeCycle).toBe('2026-02-01 至 2026-02-28');
  expect((await (await fetch(address)).text()).replaceAll(',', '')).toContain(total.toFixed(2));
  expect((await fetch(`${address}x`)).status).toBe(404);
});

it('lays a quota month out in whole weeks from Sunday, and assesses no day to come', async () => {
  const [department] = await call(getDepartments, { subburo: unit.subburo });
  const typesIn = async (time: string) =>
    (await call(getQuotaCells, { sbid: unit.id, deptid: department!.id, daytype: 'month', time })).map(cell => cell.type).join('');
  expect(await typesIn('2026-01')).toMatch(/^4{4}[12]{31}$/);
  expect(await typesIn('2026-03')).toMatch(/^[12]{18}3{13}4{4}$/);
});

it('compares a day that has just begun with as many minutes of the year before', async () => {
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-03-18T00:25:00+08:00'));
  backEnd.signIn();
  const today = (await call(getComparison.Device, { sbid: unit.id, daytype: 'month', time: '2026-03', eletype: '1' })).at(-1);
  expect(today?.name).toBe('2026-03-18');
  expect(Number(today?.curdata) / Number(today?.lastydata)).toBeCloseTo(1, 0);
});

it('compares the last day of a short month with one day of the longer month before', async () => {
  const daysOf = (time: string) => call(getComparison.Device, { sbid: unit.id, daytype: 'month', time, eletype: '1' });
  const [long, short] = [await daysOf('2026-01'), await daysOf('2026-02')];
  expect(short.map(day => day.lastmdata)).toEqual(long.slice(0, 28).map(day => day.curdata));
});

it("refuses the reports and diagrams of another organisation's unit, with a reason", async () => {
  backEnd.signIn('democustomer');
  await expect(call(getReports, { start: 0, limit: 20, dwbm: unit.id })).rejects.toThrow('无权查看');
  await expect(call(getDiagrams, { sysUserNo: 'DEMOCUSTOMER', dwbm: unit.subburo })).rejects.toThrow('无权查看');
});

it('draws entries of one name apart, and leaves gaps for what is missing or no figure', () => {
  const fxeleinfo = [
    { floorname: '东区', totalvalue: '12.5kWh', cats: ['2026-02-01', '2026-02-02'], values: [1, '暂缺'] },
    { floorname: '东区', totalvalue: null, values: [2] },
  ];
  const shares = getItemShares.take({ fxeleinfo });
  expect(shares[0]?.totalvalue).toBe(12.5);
  expect(trendOption(shares, 'month')).toMatchObject({ series: [{ data: [1, null] }, { data: [2, null] }] });
});
