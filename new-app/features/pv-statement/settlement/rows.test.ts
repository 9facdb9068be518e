import type { PVSettlement } from '../records';
import { accountRows, agentsOf, groupsOf, stationRows, type SettlementListRow } from './rows';

type Points = Record<string, Record<string, (number | null)[]>>;

/** `points` names each point's statements, and these the totals of their rows. */
const record = (orgNo: string, hh: string, buro: string, points: Points, more?: Partial<PVSettlement>): PVSettlement => ({
  orgNo,
  hh,
  buro,
  buroName: `agent ${buro}`,
  measurePointSettlementDetailReportList: Object.entries(points).map(([measurePointId, sheets]) => ({
    measurePointId,
    settlementList: Object.entries(sheets).map(([typeName, totals]) => ({
      typeName,
      settlementDetailDataList: totals.map(outFeeTotal => ({ outFeeTotal })),
    })),
  })),
  ...more,
});

const records = [
  record('y', 'h2', 'A', { p: { pv: [0.1, 0.2] }, q: {} }, { orgName: 'Old' }),
  record('x', 'h1', 'A', { r: { load: [null] } }),
  record('y', 'h2', 'B', { p: { storage: [0.3] } }, { orgName: 'New' }),
  record('y', 'h3', 'A', {}, { orgName: '', buroName: 'renamed' }),
];

function told(row: SettlementListRow) {
  if (row.kind !== 'item') return row.kind === 'org' ? `${row.name}=${row.value}` : row.name;
  const statements = row.data.settlementList?.map(({ typeName, agent }) => `${typeName}${agent?.orgNo ?? ''}`);
  return `${row.data.measurePointId}(${statements})`;
}

test('groups come as they were met, but whole numbers first, and no key is special', () => {
  const keys = ['B', '__proto__', '10', 'constructor', '2', '07', '4294967295', 'B', '__proto__'];
  expect(groupsOf(keys, key => key).map(String)).toEqual(['2', '10', 'B,B', '__proto__,__proto__', 'constructor', '07', '4294967295']);
});

test.each([
  [stationRows, undefined, 'New=0.6 h2 p(pv) q() h2 p(storage) h3 =undefined h1 r(load)'],
  [stationRows, 'x', '=undefined h1 r(load)'],
  [accountRows, undefined, 'h2 p(pvA,storageB) h1 r(loadA)'],
  [accountRows, 'B', 'h2 p(storageB)'],
  [accountRows, 'C', ''],
])('%p narrowed to %s', (rowsOf, focus, rows) => {
  expect(rowsOf(records, focus).map(told).join(' ')).toBe(rows);
});

test('an agent keeps its first place and takes its last name', () => {
  expect(agentsOf(records).map(({ orgName }) => orgName)).toEqual(['renamed', 'agent B']);
});
