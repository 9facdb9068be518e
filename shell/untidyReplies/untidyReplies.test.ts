import { mapValues, sumBy } from 'es-toolkit';
import { readdirSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';

import { defaultExports } from '~/backend/defaultExports';
import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { rowCountOf } from '~/core/api/rowCount';
import { MAINTAINED } from '~/core/energy/equipment/RecordRow';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';
import { listOf as ticketsOf } from '~/core/ticket/endpoints';
import type { TicketKind } from '~/core/ticket/model/TicketKind';
import { isRecord } from '~/core/tools/isRecord';
import { getPVFlawTask, getPVFlawTaskList } from '~/new-app/features/pv-tasks/flaw/endpoints';
import * as pvRepairs from '~/new-app/features/pv-tasks/repair/endpoints';
import { factoryBook, getStartStopEvents, HANDLED } from '~/services/energy-consumption/Equipment/endpoints';
import { IN_ARREARS, queryMeterFeeControlInfo } from '~/services/power-switch/endpoints';
import * as repairs from '~/services/repair/dn/endpoints';

import { questionsFor, type Given, type Row } from './questions';

type Call = Endpoint<unknown, unknown>;

jest.mock('~/core/api/endpoint', () => {
  const made: Call[] = [];
  return { made, endpoint: (row: Call) => (made.push(row), row) };
});
const { made } = jest.requireMock<{ made: Call[] }>('~/core/api/endpoint');

// Services send null, "" or nothing for a value, numbers for texts and the reverse, and null for an empty list. No such thing
// may cost users the other rows. Here every call that gives a list meets them all, in the rows that the demo data has for it.

const SECURITY = 'security-microservice-business/security';
const WORK_TICKETS = '/aqsc-gzp-microservice-business/aqsc';
const PV = 'externormal-microservice-business/pv';

/**
 * The calls that refuse the whole list for one field, and for which. The lists of the new screens leave nobody out, so a row that
 * can't be told from the others fails them all. To stand here a call must refuse; a list of a legacy screen has no need to.
 */
const refusing: [fields: string, ...calls: string[]][] = [
  // Rights, money and alarms hang on these records: each of their fields is as it was agreed, or nothing shows.
  ['any', `${SECURITY}/organization/org/child/list`, `${SECURITY}/organization/dept/list/org`, `${SECURITY}/organization/dept/child/list`],
  ['any', `${SECURITY}/user/simple/list/dept`, 'alarm/list', 'alarm/history', 'pdom/transformer/list', 'PV_STATEMENT/settlement-list'],
  ['any', 'PV_STATEMENT/income-statement-list', 'PV_STATEMENT/income-statement-list-of-station-user'],
  ['any', 'PV_STATEMENT/income-statement', 'PV_STATEMENT/income-statement-of-station-user'],
  ['name', 'permission-pages', 'authority-info'],
  ['title value', 'cost-manage/profile-items'],
  ['clientName amount', 'cost-manage/charge-list'],
  // A reply without its list is no yes here, and says nothing about how many there are.
  ['dutysigninrecords', 'dutysignin/getMySignedinInfos', 'dutysignin/getOtherSignedinInfos'],
  ['entities', ...['DeptBySubburo', 'BuildingsBySscq', 'FloorsByBuilding'].map(what => `querySpaceEnergy/getEnergy${what}`)],
  ['deptdedata', 'querySpaceEnergy/initDeptEnergydedb'],
  ['defaultTourDevs', 'dnpxs-getTourItems'],
  ['data.list code children children.code', 'pv-patrol-task/entries'],
  ['SETTLE_DAY', 'resource/getCodeList'],
  ['result', '/QVZ/ENBuild/queryHomeData', 'ENFactoryNew/kinds'],
  ['results', 'trips', '/aqsc-czp-microservice-business/aqsc/czp/queryAqscCzpData'],
  [
    'results',
    ...['Bdyzgzp', 'Bdezgzp', 'Xlyzgzp', 'Xlezgzp', 'Dlxlsgyjqxd'].map(
      kind => `${WORK_TICKETS}/${kind.toLowerCase()}/queryAqsc${kind}Data`,
    ),
  ],
  ['result', ...['Dhyz', 'Dhez', 'Pgd'].map(kind => `/rest-service/QVZ/aqsc${kind}/queryAqsc${kind}gzpInfo`)],
  ['cat1 data1', '/newenergy/queryEpowerChartGrid'],
  ['hlxids hlxnames', '/newenergy/queryEpowerHlxInit'],
  ['records', '/newenergy/queryEpowerNbqList', '/newenergy/queryEpowerEleMeterList'],
  // What tells the rows apart, or says what they are.
  ['contentId stitle', 'news'],
  ['uuid', 'camera-monitor/scenes', 'hazzard/events', 'PVCleanTask/tasks', 'pv-patrol-task/list', 'pv-flaw-task/list'],
  ['uuid', 'PV Repair/tasks'],
  ['id', 'device-monitor/device-tree', 'hazzard/factories', 'PV/factory-list', 'pdom/factoryStationList'],
  ['id name', 'pv/station/list', `${PV}/powerStationUtilizationHourList`],
  ['id name', `${PV}/powerStationPowerConversionEfficiencyList`],
  ['id name lastReadTime', 'monitor/gateway'],
  ['id channel', 'camera-monitor/cameras'],
  ['id customerId assetList.id assetList.meteringPoint', 'POWER_ADJUSTMENT/customer-list', 'BASIC_ELECTRICITY/customer-list'],
  ['id customerId assetList.id assetList.meteringPoint', 'ELECTRICITY_CONSUMPTION/customer-list'],
  ['orgNo', 'apply-common-microservice-business/apply/common/getGrantSubburoList'],
  ['devId', 'device-connectivity/list'],
  ['measuretag', 'measure/device-measure-data'],
  ['userNo', 'PV/available-reviewers'],
  ['value', 'dict-code'],
  ['modelType', 'workspace/tasks-info'],
  ['status', 'PVCleanTask/status summary', 'pv-patrol-task/count-group-by-status', 'PV Repair/status-count'],
  ['dataItem', 'PVCleanTask/task'],
  ['code', 'pv-patrol-task/error-entries'],
];

/** The calls over the legacy back ends that refuse a list with null in place of a row: rights, forms and figures want all of it. */
// prettier-ignore
const indivisible = [
  'permission-pages', 'news', 'getSybgTagmodelDatas', 'workspace/tasks-info', 'monitor/stations', 'pv/station/list',
  ...['queryDevMeasureTags', 'batchQueryMeasure'].map(method => `tqfcommon-microservice-business/common/${method}`),
  ...['powerStationUtilizationHourList', 'powerStationPowerConversionEfficiencyList'].map(figures => `${PV}/${figures}`),
  ...['initDeptEnergydedb', 'initDeptEnergyDeChart', 'queryDeptEnergyKhZb'].map(figures => `querySpaceEnergy/${figures}`),
  '/newenergy/queryEpowerHlxInit',
];

/** They give one record, or the demo has no rows for them. */
// prettier-ignore
const unanswered = [
  'device-tree/GetDevTreeNodes', 'aqscxs-detail', 'ptmxs-detail', 'pvxs-detail', 'dnpxs-detail', 'pv-patrol-task',
  'model/dynaface/comboitem/list', 'model/dynaface/comboitem/cascade', 'outage-getProcessTaskList', 'app-files',
  'selling/QueryRecordPostponeInKhqrList', 'selling/QueryRecordRelationTransferInKhqrList',
];

/** They never come page by page, and make one thing of all their rows: nobody asks how many there were. */
const inOnePiece = ['/QVZ/ENBuild/sankey', '/QVZ/ENFactoryNew/sankey', 'selling/QueryMyRecordData', '/newenergy/queryepowermeasuretag'];

const nameOf = ({ name }: Call) => [name].flat().join('/');

/** A reply that says yes and holds a record wherever it is asked: a call that wants a list there complains. */
const yes = (status: unknown): object =>
  new Proxy(
    {},
    {
      get(_, key) {
        if (typeof key === 'symbol') return undefined;
        if (/^(page|total|record)[A-Z]|^(total|count)$/.test(key)) return 1;
        return { status, code: 200, message: '' }[key] ?? yes(status);
      },
      has: () => true,
    },
  );

function complaintOf(take: Call['take'], status: unknown) {
  try {
    take(yes(status));
    return '';
  } catch (error) {
    const { issues, cause } = error as { issues?: unknown; cause?: { issues?: unknown } };
    return JSON.stringify(cause?.issues ?? issues ?? '');
  }
}

/** Whether its reply is one list or several. A record with lists among its fields has its own tests. */
function givesLists({ take }: Call) {
  const complaints = [0, '0', 1, '1'].map(status => complaintOf(take, status)).join('');
  const wanted = [...complaints.matchAll(/"expected":"(\w+)"/g)].map(([, type]) => type);
  return wanted.length > 0 && wanted.every(type => type === 'array');
}

const rowsIn = (reply: unknown): unknown[] => (Array.isArray(reply) ? reply : isRecord(reply) ? Object.values(reply).flatMap(rowsIn) : []);

const cut = (reply: unknown): unknown =>
  Array.isArray(reply) ? reply.slice(0, 3).map(cut) : isRecord(reply) ? mapValues(reply, cut) : reply;

interface Place {
  holder: Row;
  field: string;
  /** Below the list, or from the top for the list itself. */
  path: string;
}

/** Each list of a reply, and each field of its first row: the others are like it. */
function* placesIn(reply: unknown, above: string[] = [], isInRow = false): Generator<Place> {
  if (Array.isArray(reply)) yield* placesIn(reply[0], isInRow ? above : [], true);
  else if (isRecord(reply)) {
    for (const [field, value] of Object.entries(reply)) {
      const path = [...above, field];
      if (Array.isArray(value) || isInRow) yield { holder: reply, field, path: path.join('.') };
      yield* placesIn(value, path, isInRow);
    }
  }
}

const MISSING = Symbol('missing');

function* untidily(value: unknown) {
  yield* [null, MISSING];
  if (typeof value === 'string') yield* ['', Number(value) || 7];
  if (typeof value === 'number') yield String(value);
}

/** The fields in which an untidy value costs more than its row. */
function refusedIn({ take }: Call, body: unknown) {
  const whole = { reply: cut(body) };
  const size = rowsIn(take(whole.reply)).length;
  const costsMore = ({ holder, field }: Place) => {
    const value = holder[field];
    const isRefused = [...untidily(value)].some(untidy => {
      if (untidy === MISSING) delete holder[field];
      else holder[field] = untidy;
      try {
        return rowsIn(take(whole.reply)).length < size - 1 && !Array.isArray(value);
      } catch {
        return true;
      }
    });
    holder[field] = value;
    return isRefused;
  };
  return [...placesIn(whole)]
    .filter(costsMore)
    .map(({ path }) => path.replace(/^reply\./, ''))
    .join(' ');
}

const countIn = (payload: unknown): number =>
  Array.isArray(payload) ? rowCountOf(payload) : isRecord(payload) ? sumBy(Object.values(payload), countIn) : 0;

/** What a list of which one row can't be used does: it still tells how many rows the reply had, has lost that count, or is refused. */
function withNull({ take }: Call, body: unknown) {
  const whole = { reply: cut(body) };
  const list = [...placesIn(whole)].map(({ holder, field }) => holder[field]).find(Array.isArray);
  const size = countIn(take(whole.reply));
  list?.push(null);
  try {
    return countIn(take(whole.reply)) === size + 1 ? 'counted' : 'uncounted';
  } catch {
    return 'refused';
  }
}

const backEnd = startLocalBackEnd();

// It asks each list of the app over and over: a minute where the machine is busy.
test('no untidy value costs users the other rows of a list, or its later pages', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
  for (const folder of ['core', 'services', 'new-app', 'tabs', 'auth']) {
    const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
    for (const file of files.filter(name => /(?<!\.test|\.d)\.ts$/.test(name)).map(name => `${folder}/${name}`)) {
      if (file.endsWith('endpoints.ts') || readFileSync(file, 'utf8').includes('= endpoint')) require(`../../${file}`);
    }
  }

  for (const { kind } of defaultExports<{ kind?: TicketKind }>(resolve('backend/world/flows'))) if (kind) ticketsOf(kind);

  const given: Given = {};
  const refused: Record<string, string> = {};
  const replies = { counted: [], uncounted: [], refused: [] } as Record<ReturnType<typeof withNull>, string[]>;
  const meetsRows = async (row: Call) => {
    const name = nameOf(row);
    for (const args of questionsFor(name, given)) {
      let body: unknown;
      const take: Call['take'] = (reply, whole) => row.take((body = reply), whole);
      const ask = async () => rowsIn(await call({ ...row, take, recover: undefined }, args));
      if (!(await ask().catch(() => [])).length) continue;
      given[name] ??= rowsIn(body) as Row[];
      const fields = refusedIn(row, body);
      if (fields) refused[name] = fields;
      const outcome = withNull(row, body);
      if (outcome !== 'refused' || row.via !== 'micro') replies[outcome].push(name);
      return true;
    }
    return false;
  };

  let waiting = made.filter(row => !row.writes && givesLists(row) && !unanswered.includes(nameOf(row)));
  // Some ask for what others have given, and some answer certain users alone.
  for (const user of ['demo', 'demo', 'demo', 'demoincome']) {
    backEnd.signIn(user);
    const left: Call[] = [];
    for (const row of waiting) if (!(await meetsRows(row))) left.push(row);
    waiting = left;
  }
  // A call that gives no rows is not tested: name its arguments in `questions.ts`.
  expect(waiting.map(nameOf)).toEqual([]);
  expect(new Set(replies.uncounted)).toEqual(new Set(inOnePiece));
  expect(new Set(replies.refused)).toEqual(new Set(indivisible));

  const expected = Object.fromEntries(refusing.flatMap(([fields, ...calls]) => calls.map(name => [name, fields])));
  expect(mapValues(refused, (fields, name) => (expected[name] === 'any' ? 'any' : fields))).toEqual(expected);
}, 300_000);

test.each<[what: string, take: (reply: unknown) => readonly object[], field: string, code: string]>([
  ['upkeep is done', factoryBook.maintenance.rows.take, 'state', MAINTAINED],
  ['an event is handled', getStartStopEvents.take, 'state', HANDLED],
  ['power may be cut off', queryMeterFeeControlInfo.take, 'status', IN_ARREARS],
])('that %s, a number tells as well as a text', (_, take, field, code) => {
  expect(take({ status: 0, result: [{ [field]: code }, { [field]: Number(code) }] })).toMatchObject([{ [field]: code }, { [field]: code }]);
});

test.each<[string, (reply: unknown) => unknown]>([
  ['PV defects', reply => getPVFlawTaskList.take(reply).list[0]],
  ['a PV defect', getPVFlawTask.take],
  ['PV repairs', reply => pvRepairs.getRepairTaskList.take(reply).list[0]],
  ['a PV repair', pvRepairs.getRepairTask.take],
  ['PV repairs of the legacy screens', reply => repairs.getRepairTaskList.take(reply).list[0]],
])('%s can be read though an attachment lacks its address, and keeps all of them', (_, take) => {
  const order = { uuid: '1', attachmentList: [null, '/1.jpg'].map(attachUrl => ({ uuid: 'a', fileId: '1', attachUrl })) };
  const counts = { pageNo: 1, pageSize: 20, recordCount: 1, totalCount: 1, totalPage: 1 };
  expect(take({ code: 200, data: { ...counts, list: [order], entity: order } })).toEqual(order);
});
