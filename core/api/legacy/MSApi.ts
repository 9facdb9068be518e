import dayjs, { type ConfigType } from 'dayjs';

import { MicroService } from '~/core/api/older';

type Id = string | number;
type Fields = Record<string, unknown>;

export interface RepairFilter {
  buro?: string;
  subburo?: string;
  businessSource?: string | string[];
  status?: string | string[];
  startTime?: ConfigType;
  endTime?: ConfigType;
}

export interface FlawFilter {
  level?: string | string[];
  clqxStart?: ConfigType;
  clqxEnd?: ConfigType;
}

const joined = (value?: string | string[]) => (Array.isArray(value) ? value.join(',') : value);
const timeText = (time?: ConfigType) => (time ? dayjs(time).format('YYYY-MM-DD HH:mm:ss') : undefined);

export const queryRepairTaskPropsFormat = ({ buro, subburo, businessSource, status, startTime, endTime }: RepairFilter = {}) => ({
  buro,
  subburo,
  business_source: joined(businessSource),
  status: joined(status),
  startTime: timeText(startTime),
  endTime: timeText(endTime),
});

const repairPage = (start = 0, limit = 10, filter?: RepairFilter) => ({ ...queryRepairTaskPropsFormat(filter), start, limit });

export const queryFlawPropsFormat = ({ level, clqxStart, clqxEnd }: FlawFilter = {}) => ({
  flawLevel: joined(level),
  clqxStart: timeText(clqxStart),
  clqxEnd: timeText(clqxEnd),
});

const flawPage = (start = 0, limit = 10, filter?: FlawFilter) => ({ ...queryFlawPropsFormat(filter), start, limit });

// What many methods send.
const all = { start: -1, limit: -1 };
const nothing = () => ({});
const record = (fields: Fields) => ({ ...fields });
const uuidOnly = (uuid: Id) => ({ uuid });
const page = (start = 0, limit = 10) => ({ start, limit });
const pageAt = (start = 0, limit = 10, buro?: string, org?: string) => ({ start, limit, buro, org });
const place = (buro?: string, org?: string) => ({ buro, org });
const kindAt = (type: Id, buro?: string) => ({ type, buro });
const plant = (epowerid: Id, buro?: string, org?: string) => ({ epowerid, buro, org });
const plantOver = (epowerid: Id, buro: string, org: string, daytype: string, kssj: string, jssj: string) => ({
  epowerid,
  buro,
  org,
  daytype,
  kssj,
  jssj,
});

/** Each method: its path, and how its arguments become the body. */
type Methods = Record<string, [path: string, toBody: (...args: never[]) => object]>;

/** These answer `{status, message, result}`; only the number 0 is a success. */
const checked = {
  queryRepairTaskList: ['/QVZ/repair/QueryRepairData', repairPage],
  queryRepairTaskCount: ['/QVZ/repair/QueryRepairTotal', queryRepairTaskPropsFormat],
  queryRepairTaskDetail: ['/QVZ/repair/QueryRepairDetail', uuidOnly],
  saveRepairTask: ['/QVZ/repair/SaveRepairData', record],
  sendRepairTask: ['/QVZ/repair/SendRepairData', record],
  queryFlawList: ['/QVZ/flaw/queryFlawInfo', flawPage],
  queryFlawCount: ['/QVZ/flaw/statFlawCurNum', queryFlawPropsFormat],
  queryFlawDetail: ['/QVZ/flaw/queryFlawDetail', uuidOnly],
  saveFlaw: ['/QVZ/flaw/saveFlaw', (flawBean: Fields) => ({ flawBean })],
  sendFlaw: ['/QVZ/flaw/sendFlaw', (flawBean: Fields) => ({ flawBean })],
  fetchNewsList: ['/QVZ/cmsMs/queryNewsInfo', (channelId: Id, start: number, limit: number) => ({ channelId, start, limit })],
  fetchNewsDetail: ['/QVZ/cmsMs/queryNewsDetail', (contentId: Id) => ({ contentId })],
  fetchAdborad: ['/QVZ/attachemnt/queryOssAttachmentInfo', () => ({ ywType: 'ATTACH_TYPE', ywUuid: 'ATTACH_TYPE_AD', ...all })],
} satisfies Methods;

/** What these answer goes to the caller as it is. */
const unchecked = {
  uploadLocusData: ['/locusdata/SaveBatchLocusData', (locusList: Fields[]) => ({ locusList })],
  getOssStsTicket: ['/oss/GetStsTicket', (serialNumber: string, bucket: string, actions: unknown) => ({ serialNumber, bucket, actions })],

  queryPatrolTaskDetail: ['/QVZ/tour/queryTourTaskReportInfo', (taskUuid: Id) => ({ taskUuid })],
  savePatrolTask: ['/QVZ/tour/saveTourTask', (result: Fields) => ({ result })],
  sendPatrolTask: ['/QVZ/tour/sendTourTask', (result: Fields) => ({ result })],
  queryPatrolList: [
    '/QVZ/tour/queryTourTaskInfo',
    (start = 0, limit = 10, xsxz?: string | string[]) => ({ start, limit, xsxz: joined(xsxz) }),
  ],
  queryPatrolCount: ['/QVZ/tour/statTourTaskCurNum', nothing],

  queryAssetStatusList: ['/QVZ/assetrt/queryFireAssetRtInfo', (start = 0, limit = 10, subBuroNo?: string) => ({ start, limit, subBuroNo })],
  queryAssetStatusDetail: ['/QVZ/assetrt/queryFireAssetRtDetail', (assetId: Id, subBuroNo?: string) => ({ assetId, subBuroNo })],
  queryAssetHistoryList: ['/QVZ/assetrt/queryAssetRtCurDate', (devId: Id, measureTag: string) => ({ devId, measureTag })],

  queryTestReportList: ['/QVZ/trial/queryTrialInfo', page],
  saveByqsyReport: ['/QVZ/trial/saveTrialPowerTransformer', record],
  queryByqsyReport: ['/QVZ/trial/queryTrialPowerTransformer', uuidOnly],
  saveJdbhjyReport: ['/QVZ/trial/saveTrialProtectionDevice', record],
  queryJdbhjyReport: ['/QVZ/trial/queryTrialProtectionDevice', uuidOnly],
  saveJyyjdqdcsReport: ['/QVZ/trial/saveTrialInsulatingOil', record],
  queryJyyjdqdcsReport: ['/QVZ/trial/queryTrialInsulatingOil', uuidOnly],
  saveYhxblqyfxsyReport: ['/QVZ/trial/saveTrialArrester', record],
  queryYhxblqyfxsyReport: ['/QVZ/trial/queryTrialArrester', uuidOnly],
  saveZkdlqsyReport: ['/QVZ/trial/saveTrialBreaker', record],
  queryZkdlqsyReport: ['/QVZ/trial/queryTrialBreaker', uuidOnly],

  querySyglxx: ['/newenergy/querysyglxx', (buro?: string) => ({ buro })],
  querySsgl: ['/newenergy/queryssgl', kindAt],
  querySyfdl: ['/newenergy/querysyfdl', kindAt],
  querySyfdmx: ['/newenergy/querydzfdmx', kindAt],
  queryGfdzglxx: ['/newenergy/querygfdzglxx', plant],
  queryGfdzdlmf: ['/newenergy/querydzfdlmf', plant],
  queryGfdzssgl: ['/newenergy/queryssgl', plant],
  queryGfrepairList: ['/newenergy/epowerreapairlist', pageAt],
  queryGffaultList: ['/newenergy/epowerfaulthandlelist', pageAt],
  epowersavefaulthd: ['/newenergy/epowersavefaulthd', record],
  queryGffaultDetail: ['/newenergy/epowerfaulthandledetail', uuidOnly],
  getEpowerSystemList: ['/newenergy/getepowerlist', place],
  epowersaverepair: ['/newenergy/epowerreapairsave', record],
  querygfrepairdetail: ['/newenergy/epowerreapairdetail', uuidOnly],
  epowerrepairsned: ['/newenergy/epowerreapairsend', record],
  querygfrepairmodule: ['/newenergy/getpvmodule', place],
  queryepowerdcu: ['/newenergy/queryepowerdcu', (epowerid: Id) => ({ epowerid })],
  queryepowermeasuretag: ['/newenergy/queryepowermeasuretag', nothing],
  querypvnbqlist: [
    '/newenergy/queryEpowerNbqList',
    (start: number, limit: number, ...at: Parameters<typeof plant>) => ({ start, limit, ...plant(...at) }),
  ],
  querypvhlxlist: ['/newenergy/queryEpowerHlxInit', plant],
  querypvhlxdetail: ['/newenergy/queryEpowerHlxDetail', (hlxid: Id) => ({ hlxid })],
  querypvwqxdetail: ['/newenergy/queryEpowerWqx', plant],
  querypvprofitdj: ['/newenergy/queryEpowerProfitDj', plant],
  querypvprofitsy: ['/newenergy/queryEpowerProfitSy', plantOver],
  querypvchartgrid: [
    '/newenergy/queryEpowerChartGrid',
    (...[epowerid, buro, org, daytype, kssj, jssj, eletype]: [...Parameters<typeof plantOver>, eletype: string]) => ({
      ...plantOver(epowerid, buro, org, daytype, kssj, jssj),
      eletype,
    }),
  ],
  queryStation: ['/newenergy/queryEpowerSystemInfo', (start: number, limit: number, name?: string) => ({ start, limit, name })],
  queryStationMap: ['/newenergy/queryEpowerSystemInfo', (name?: string) => ({ ...all, name })],
} satisfies Methods;

/** Posts a record to a path of the rest-service context and gives the record that comes back. */
async function requestJson(path: string, body: object): Promise<unknown> {
  const { data } = await MicroService.v1(path, { data: body });
  return data;
}

/** Notices show a thrown text as it stands. */
function resultOf(reply: unknown) {
  const { status, message, result } = (reply ?? {}) as Fields;
  if (status !== 0) throw message || 'service response error';
  return result;
}

type Calls<Rows extends Methods> = { [Name in keyof Rows]: (...args: Parameters<Rows[Name][1]>) => Promise<unknown> };

function callsOf<Rows extends Methods>(rows: Rows, take: (reply: unknown) => unknown) {
  const callOf =
    ([path, toBody]: Methods[string]) =>
    async (...args: never[]) =>
      take(await requestJson(path, toBody(...args)));
  return Object.fromEntries(Object.entries(rows).map(([name, row]) => [name, callOf(row)])) as object as Calls<Rows>;
}

export const MSApi = { requestJson, ...callsOf(checked, resultOf), ...callsOf(unchecked, reply => reply) };
