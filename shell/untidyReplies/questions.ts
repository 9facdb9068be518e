import dayjs from 'dayjs';
import { mapValues } from 'es-toolkit';

export type Row = Record<string, unknown>;

const DAY = 'YYYY-MM-DD';
const ago = (count: number, unit: 'day' | 'month') => dayjs().subtract(count, unit);
const [day, today, month] = [ago(3, 'day').format(DAY), dayjs().format(DAY), ago(1, 'month').format('YYYY-MM')];
const monthDigits = month.replace('-', '');

// What the demo data has rows for. Each call takes what it knows, and leaves the rest alone.

// prettier-ignore
const ofCompany = {
  start: 0, limit: 20, pageNo: 1, pageSize: 20, page: 0, pageRequest: 0, results: 20, status: 0, level: 1,
  userNo: 'demo', userName: 'demo', orgNo: '1000', org: '1000', buro: '1000', sub: '1000', energytype: '1', eletype: '1', zbtype: 1,
  type: 'day', daytype: 'day', dateType: 'day', time: day, date: day, begin: day, end: day, kssj: day, jssj: day,
  startDate: day, endDate: today, startTime: `${day} 00:00:00`, endTime: `${day} 23:59:59`,
  dateStrstart: `${day} 00:00:00`, dateStrend: `${day} 23:59:59`, year: month.slice(0, 4),
  month, year_month: month, yearMonth: month, tjny: month, reportDate: month,
  startMonth: monthDigits, endMonth: monthDigits, statisticYm: monthDigits,
};
// prettier-ignore
const ofCustomer = {
  ...ofCompany, orgNo: '110001', org: '110001', subburo: '110001', subBuro: '110001', subburoNo: '110001', subBuroNo: '110001',
  customerNo: '110001', gardenId: '1100', gbBuro: '1100', id: '11000106', devId: 11000106, deviceId: 11000106, parentId: 11000102,
  className: 'Bay', factoryId: '11000101', epowerid: '11000170', pds: '11000102', q: '变压器', searchName: '变压器',
  sbid: '24000000', facid: '24000000', dwbm: '24000000', treeViewName: 'DeviceManageTree', treeviewName: 'DeviceManageTree',
  measureTag: 'GEN_Ua', measuretag: 'GEN_Ua', tag: 'GEN_Ua',
};
// prettier-ignore
const inOtherTypes = {
  ...ofCustomer, orgNo: undefined, year: dayjs().year(), month: ago(1, 'month').month(),
  start: ago(9, 'day').valueOf(), end: ago(7, 'day').valueOf(), startDate: ago(1, 'month').toDate(), endDate: new Date(),
};
const firstPage = { start: 0, limit: 20 };
const byNumber = ['1000', '110001', '1000000201', 'u-demo', '11000106', '11000148', 1];

/** The rows that the calls have given, by their names: some calls ask about one of them. */
export type Given = Record<string, Row[] | undefined>;

/** The arguments to try with a call, until it gives rows. */
export function questionsFor(name: string, given: Given): readonly unknown[] {
  const rowsOf = (call: string) => given[call] ?? [];
  const first = (call: string) => rowsOf(call)[0] ?? {};
  const uuidsOf = (call: string) => rowsOf(call).map(({ uuid }) => uuid);
  const partOf = (row: Row, list: string) => (row[list] as Row[] | undefined)?.[0];

  const { id: complex, subburo } = first('querySpaceEnergy/getEnergySpaces');
  const ofComplex = { ...ofCustomer, id: '11000170', orgNo: subburo, subburo, sbid: complex, dwbm: complex, key: complex };
  const department = { ...ofComplex, deptid: `${subburo}-1` };
  const machine = { start: 0, limit: 20, year: day.slice(0, 4), dwbm: first('/QVZ/ENFactoryNew/standingbook/query').id };
  const meters = (list: string) =>
    rowsOf('/QVZ/account/queryConsumerInfo').map(row => ({ devId: partOf(row, list)?.meterId, yearMonth: monthDigits, monthType: '1' }));
  const lastDays = [1, 2, 3, 4, 5].map(days => ago(days, 'day'));

  const book = (path: string) => ({
    [`${path}/query`]: [{ dwbm: ofCustomer.dwbm, start: 1, limit: 20 }],
    ...mapValues({ [`${path}/record`]: 0, [`${path}/repair`]: 0 }, () => [machine]),
    [`${path}/recordFiles`]: rowsOf(`${path}/record`).map(({ devId, date }) => ({ nodeId: devId, date })),
    [`${path}/repairFiles`]: rowsOf(`${path}/repair`).map(({ devId, recordDate }) => ({ nodeId: devId, date: recordDate })),
  });

  const special: Record<string, readonly unknown[]> = {
    ...book('/QVZ/ENBuild/standingbook'),
    ...book('/QVZ/ENFactoryNew/standingbook'),
    '/QVZ/ENBuild/graphInfo': [{ dwbm: subburo, sysUserNo: 'demo' }],
    '/QVZ/ENBuild/queryHomeData': ['itemEnergy', 'eneType'].map(type => ({ type, dwbm: complex })),
    '/QVZ/ENBuild/sankey': [{ ...ofCustomer, eneType: 'power', item: 'load' }],
    '/QVZ/ENFactoryNew/sankey': [{ ...ofCustomer, eneType: 'power', item: 'load' }],
    '/QVZ/PelkPushReport': [{ method: 'search' }],
    '/QVZ/ScanAndFile/queryMeterByIdentifier': ['310011000148'],
    '/QVZ/account/queryAccountDetail': rowsOf('/QVZ/account/queryAccountInfo').map(({ id }) => ({ accountId: id, start: 0, limit: 20 })),
    '/QVZ/meterfee/queryMeterFeeControlInfo': ['CUTOFF', 'SETUP'].map(type => ({ gbBuro: '1100', type })),
    '/QVZ/meterreading/QueryDaysConsumerEleData': meters('elecList'),
    '/QVZ/meterreading/QueryDaysConsumerWaterData': meters('waterList'),
    '/QVZ/pdops/QueryHistoryAlarmData': [{ ...ofCompany, startTime: `${month}-01 00:00:00`, level: undefined }],
    '/QVZ/safetyProduction/QueryLeaderWatchChangeList': ['1000', '1100', '1200', '1300', '1400', '1500'].map(orgNo => {
      const [startDate, endDate] = [ago(3, 'month').format(DAY), ago(-3, 'month').format(DAY)];
      return { start: 0, limit: 20, orgNo, startDate, endDate };
    }),
    '/newenergy/energyexfunction': [
      { invokemethod: 'listFactoryStationAndSwitchRoomTree' },
      { invokemethod: 'eledayanalysis', pdfid: '11000103', day },
    ],
    'ELECTRICITY_CONSUMPTION/reasonable': rowsOf('ELECTRICITY_CONSUMPTION/customer-list').map(({ id }) => {
      const whole = { pointPrimaryId: '', assetPrimaryId: '', startAt: month, endAt: month };
      return { ...whole, orgNo: '110001', customerPrimaryId: id };
    }),
    'ENFactoryNew/kinds': [{ type: 'queryWaterType' }],
    'PV Repair/tasks': [{ pageNo: 1, status: 'gzqx,gzgd,end' }],
    'PVCleanTask/effect': uuidsOf('PVCleanTask/tasks'),
    'PVCleanTask/task': uuidsOf('PVCleanTask/tasks'),
    'PVCleanTask/tasks': [{ pageNo: 1, status: '30' }],
    'PV_STATEMENT/income-statement': uuidsOf('PV_STATEMENT/income-statement-list'),
    'PV_STATEMENT/income-statement-of-station-user': uuidsOf('PV_STATEMENT/income-statement-list-of-station-user'),
    'alarm/history': [{ ...inOtherTypes, orgNo: '1000', orgType: '03' }],
    'alarm/list': [{ ...inOtherTypes, orgNo: '1000', orgType: '03' }],
    'cost-manage/charge-list': [{ type: 'POWER', gardenId: '1100', amountStatus: '', page: 1 }],
    'current-alarm-page': [0],
    'current-measures': [[[11000106, 'GEN_Ua']]],
    'device-tree/FilterMeasureDevs': [{ filterDevs: [11000106, 11000107] }],
    'device-tree/GetDevTreeChildNodes': [{ userName: 'demo', parentNode: first('device-tree/GetDevTreeRootNodes') }],
    'dict-code': ['FLAW_LEVEL'],
    'dict-codes': ['FLAW_LEVEL'],
    'dutysignin/getMySignedinInfos': lastDays,
    'dutysignin/getOtherSignedinInfos': lastDays.map(date => ({ day: date, orgNo: '1000' })),
    'hazzard/events': [{ ...first('hazzard/list'), ...partOf(first('hazzard/list'), 'yhList') }],
    'hazzard/list': rowsOf('hazzard/overview').map(({ type }) => type),
    'load-points': [{ method: 'dayPoints', json: { subburos: ['110001'], day } }],
    'message-list': [{ ...ofCompany, moduleTypes: 'flaw,repair,patral,pdm_daily_report,pdm_month_report' }],
    'model/treeview/contextmenus': [{ treeviewNodeId: 11000102, userName: 'demo' }],
    'monitor/gateway': ['11000170'],
    'pv-flaw-task/list': [{ pageNo: 1 }],
    'pv-patrol-task/error-entries': uuidsOf('pv-patrol-task/list'),
    'queryFacEnergy/querygczbbzkh': rowsOf('queryFacEnergy/getscbzs').map(({ id }) => ({ facid: ofCustomer.facid, time: month, bzid: id })),
    'querySpaceEnergy/getEnergyDeptBySubburo': [{ subburo }],
    'querySpaceEnergy/querySpaceElectricStatusAssess': [{ hlz: 1, xjz: 2, jzz: 3 }],
    'querySpaceEnergy/querySpaceItemEleRank': [{ ...ofComplex, zbtype: '10' }],
    'resource/getCodeList': [['SETTLE_DAY']],
    'run-data': rowsOf('controller-states').map(({ sbid }) => ({ sbid })),
    'security/organization/dept': ['运维'],
    'security/organization/org': ['苏州'],
    'security/user/simple': ['陈'],
    'sellingStatementDocument/downloadVmBillReport': uuidsOf('sellingStatements').map(uuids => ({ uuids })),
    'sellingStatementDocument/generateVmBillReport': uuidsOf('sellingStatements').map(uuids => ({ uuids })),
    'ticket-stations': [{ site: 'Substation', orgNo: '1100' }],
    'work-list': [{ module: 'FLAW_LC,REPAIR_LC,XSGL_LC,AQSCFLAW_LC', start: 0, limit: 20 }],
    equipmentLoadCurve: [{ nodeId: ofCustomer.dwbm, type: 'queryLoadForHour', date: day }],
    getSybgTagmodelDatas: uuidsOf('querySybgChildInfoByBaseId').map(uuid => ({ uuid })),
    news: ['1', '2', '3'].map(channelId => ({ channelId, start: 0, limit: 20 })),
    querySybgChildInfoByBaseId: uuidsOf('querySybgBaseInfo').map(uuid => ({ uuid })),
  };
  return special[name] ?? [ofCompany, ofCustomer, inOtherTypes, department, firstPage, undefined, ...byNumber];
}
