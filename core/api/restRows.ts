import { z } from 'zod';

import { checkedResult, plain } from './takes';

type Id = string | number;
type Range = { start: number; limit: number };
type ByUuid = { uuid: Id };
type Place = { buro?: string; org?: string };
type Plant = Place & { epowerid?: Id };
type Span = { daytype: Id; kssj: string; jssj: string };
type RepairQuery = Partial<Record<'buro' | 'subburo' | 'business_source' | 'status' | 'startTime' | 'endTime', string>>;
type FlawQuery = Partial<Record<'flawLevel' | 'clqxStart' | 'clqxEnd', string>>;

const ALL: Range = { start: -1, limit: -1 };

/** A method of the rest-service context: its arguments are the JSON body, and its reply is passed on as it is. */
export const restRow = <Body extends object>(path: string) => ({
  name: path,
  via: 'olderService' as const,
  path: `rest-service${path}`,
  send: (json: Body): { json: object } => ({ json }),
  take: plain(z.unknown()),
});

const checked = <Body extends object>(path: string) => ({ ...restRow<Body>(path), take: checkedResult(z.unknown()) });

/** A method that changes something. */
const writing = <Row extends object>(row: Row) => ({ ...row, writes: true });

const withBody = (row: ReturnType<typeof restRow<object>>, json: object) => ({ ...row, send: () => ({ json }) });

const LIVE_POWER = '/newenergy/queryssgl';
const stations = restRow<Range & { name?: string }>('/newenergy/queryEpowerSystemInfo');

/**
 * The named methods of the rest-service context, whose replies are not known here. A feature gives a row its reply:
 * `endpoint({ ...restRows.queryFlawDetail, take: checkedResult(Flaw) })`.
 */
export const restRows = {
  queryRepairTaskList: checked<RepairQuery & Range>('/QVZ/repair/QueryRepairData'),
  queryRepairTaskCount: checked<RepairQuery>('/QVZ/repair/QueryRepairTotal'),
  queryRepairTaskDetail: checked<ByUuid>('/QVZ/repair/QueryRepairDetail'),
  saveRepairTask: writing(checked<object>('/QVZ/repair/SaveRepairData')),
  sendRepairTask: writing(checked<object>('/QVZ/repair/SendRepairData')),

  queryFlawList: checked<FlawQuery & Range>('/QVZ/flaw/queryFlawInfo'),
  queryFlawCount: checked<FlawQuery>('/QVZ/flaw/statFlawCurNum'),
  queryFlawDetail: checked<ByUuid>('/QVZ/flaw/queryFlawDetail'),
  saveFlaw: writing(checked<{ flawBean: object }>('/QVZ/flaw/saveFlaw')),
  sendFlaw: writing(checked<{ flawBean: object }>('/QVZ/flaw/sendFlaw')),

  fetchNewsList: checked<({ channelId: Id } & Range) | { contentId: Id }>('/QVZ/cmsMs/queryNewsInfo'),
  fetchNewsDetail: checked<{ contentId: Id }>('/QVZ/cmsMs/queryNewsDetail'),
  fetchAdborad: withBody(checked('/QVZ/attachemnt/queryOssAttachmentInfo'), { ywType: 'ATTACH_TYPE', ywUuid: 'ATTACH_TYPE_AD', ...ALL }),

  uploadLocusData: writing(restRow<{ locusList: readonly object[] }>('/locusdata/SaveBatchLocusData')),
  getOssStsTicket: restRow<{ serialNumber: string; bucket: string; actions: readonly string[] }>('/oss/GetStsTicket'),

  queryPatrolTaskDetail: restRow<{ taskUuid: Id }>('/QVZ/tour/queryTourTaskReportInfo'),
  savePatrolTask: writing(restRow<{ result: object }>('/QVZ/tour/saveTourTask')),
  sendPatrolTask: writing(restRow<{ result: object }>('/QVZ/tour/sendTourTask')),
  queryPatrolList: restRow<Range & { xsxz?: string; subburo?: string }>('/QVZ/tour/queryTourTaskInfo'),
  queryPatrolCount: withBody(restRow('/QVZ/tour/statTourTaskCurNum'), {}),

  queryAssetStatusList: restRow<Range & { subBuroNo?: string }>('/QVZ/assetrt/queryFireAssetRtInfo'),
  queryAssetStatusDetail: restRow<{ assetId: Id; subBuroNo?: string }>('/QVZ/assetrt/queryFireAssetRtDetail'),
  queryAssetHistoryList: restRow<{ devId: Id; measureTag: string }>('/QVZ/assetrt/queryAssetRtCurDate'),

  queryTestReportList: restRow<Range>('/QVZ/trial/queryTrialInfo'),
  saveByqsyReport: writing(restRow<object>('/QVZ/trial/saveTrialPowerTransformer')),
  queryByqsyReport: restRow<ByUuid>('/QVZ/trial/queryTrialPowerTransformer'),
  saveJdbhjyReport: writing(restRow<object>('/QVZ/trial/saveTrialProtectionDevice')),
  queryJdbhjyReport: restRow<ByUuid>('/QVZ/trial/queryTrialProtectionDevice'),
  saveJyyjdqdcsReport: writing(restRow<object>('/QVZ/trial/saveTrialInsulatingOil')),
  queryJyyjdqdcsReport: restRow<ByUuid>('/QVZ/trial/queryTrialInsulatingOil'),
  saveYhxblqyfxsyReport: writing(restRow<object>('/QVZ/trial/saveTrialArrester')),
  queryYhxblqyfxsyReport: restRow<ByUuid>('/QVZ/trial/queryTrialArrester'),
  saveZkdlqsyReport: writing(restRow<object>('/QVZ/trial/saveTrialBreaker')),
  queryZkdlqsyReport: restRow<ByUuid>('/QVZ/trial/queryTrialBreaker'),

  querySyglxx: restRow<{ buro?: string }>('/newenergy/querysyglxx'),
  querySsgl: restRow<{ type: Id; buro?: string }>(LIVE_POWER),
  querySyfdl: restRow<{ type: Id; buro?: string }>('/newenergy/querysyfdl'),
  querySyfdmx: restRow<{ type: Id; buro?: string }>('/newenergy/querydzfdmx'),
  queryGfdzglxx: restRow<Plant>('/newenergy/querygfdzglxx'),
  queryGfdzdlmf: restRow<Plant>('/newenergy/querydzfdlmf'),
  queryGfdzssgl: restRow<Plant>(LIVE_POWER),
  queryGfrepairList: restRow<Range & Place>('/newenergy/epowerreapairlist'),
  queryGffaultList: restRow<Range & Place>('/newenergy/epowerfaulthandlelist'),
  epowersavefaulthd: writing(restRow<object>('/newenergy/epowersavefaulthd')),
  queryGffaultDetail: restRow<ByUuid>('/newenergy/epowerfaulthandledetail'),
  getEpowerSystemList: restRow<Place>('/newenergy/getepowerlist'),
  epowersaverepair: writing(restRow<object>('/newenergy/epowerreapairsave')),
  querygfrepairdetail: restRow<ByUuid>('/newenergy/epowerreapairdetail'),
  epowerrepairsned: writing(restRow<object>('/newenergy/epowerreapairsend')),
  querygfrepairmodule: restRow<Place>('/newenergy/getpvmodule'),
  queryepowerdcu: restRow<{ epowerid: Id }>('/newenergy/queryepowerdcu'),
  queryepowermeasuretag: withBody(restRow('/newenergy/queryepowermeasuretag'), {}),
  querypvnbqlist: restRow<Range & Plant>('/newenergy/queryEpowerNbqList'),
  querypvhlxlist: restRow<Plant>('/newenergy/queryEpowerHlxInit'),
  querypvhlxdetail: restRow<{ hlxid: Id }>('/newenergy/queryEpowerHlxDetail'),
  querypvwqxdetail: restRow<Plant>('/newenergy/queryEpowerWqx'),
  querypvprofitdj: restRow<Plant>('/newenergy/queryEpowerProfitDj'),
  querypvprofitsy: restRow<Plant & Span>('/newenergy/queryEpowerProfitSy'),
  querypvchartgrid: restRow<Plant & Span & { eletype: Id }>('/newenergy/queryEpowerChartGrid'),
  queryStation: stations,
  queryStationMap: { ...stations, send: (filter: { name?: string }) => ({ json: { ...ALL, ...filter } }) },
};
