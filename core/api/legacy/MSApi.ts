/*
 * Offers the rows of `restRows` as functions with positional arguments. For each row `argumentsOf`
 * holds a converter of the same name, which turns those arguments into the one value that the
 * row's `send` takes. `methods` pairs the two by name and makes the call, and `MSApi` gathers the
 * results beside `requestJson`, which takes a path instead of a row's name.
 */
import dayjs, { type ConfigType } from 'dayjs';

import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { restRow, restRows } from '~/core/api/restRows';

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

/**
 * A list becomes one text, so `['a', 'b']` gives `a,b`; a single text or undefined stays as it is.
 */
const joined = (value?: string | string[]) => (Array.isArray(value) ? value.join(',') : value);
/**
 * Formats in local time. A falsy time, 0 included, gives undefined, and the field is then absent
 * from the JSON body.
 */
const timeText = (time?: ConfigType) => (time ? dayjs(time).format('YYYY-MM-DD HH:mm:ss') : undefined);

/**
 * Also serves the count method by itself, so that a list and its count are filtered alike. Without
 * a filter each field is undefined and the body is an empty object.
 */
export const queryRepairTaskPropsFormat = ({ buro, subburo, businessSource, status, startTime, endTime }: RepairFilter = {}) => ({
  buro,
  subburo,
  business_source: joined(businessSource),
  status: joined(status),
  startTime: timeText(startTime),
  endTime: timeText(endTime),
});

/**
 * The defaults also apply to an explicit undefined: `(20, undefined, filter)` asks for 10 rows
 * from row 20.
 */
const repairPage = (start = 0, limit = 10, filter?: RepairFilter) => ({ ...queryRepairTaskPropsFormat(filter), start, limit });

export const queryFlawPropsFormat = ({ level, clqxStart, clqxEnd }: FlawFilter = {}) => ({
  flawLevel: joined(level),
  clqxStart: timeText(clqxStart),
  clqxEnd: timeText(clqxEnd),
});

const flawPage = (start = 0, limit = 10, filter?: FlawFilter) => ({ ...queryFlawPropsFormat(filter), start, limit });

// What many methods send.
const nothing = () => undefined;
/**
 * A shallow copy: nested values are still the caller's own.
 */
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

type Rows = typeof restRows;

/** How the arguments of each method become those of its row. */
const argumentsOf = {
  queryRepairTaskList: repairPage,
  queryRepairTaskCount: queryRepairTaskPropsFormat,
  queryRepairTaskDetail: uuidOnly,
  saveRepairTask: record,
  sendRepairTask: record,
  queryFlawList: flawPage,
  queryFlawCount: queryFlawPropsFormat,
  queryFlawDetail: uuidOnly,
  saveFlaw: (flawBean: Fields) => ({ flawBean }),
  sendFlaw: (flawBean: Fields) => ({ flawBean }),
  fetchNewsList: (channelId: Id, start: number, limit: number) => ({ channelId, start, limit }),
  fetchNewsDetail: (contentId: Id) => ({ contentId }),
  fetchAdborad: nothing,

  uploadLocusData: (locusList: Fields[]) => ({ locusList }),
  getOssStsTicket: (serialNumber: string, bucket: string, actions: readonly string[]) => ({ serialNumber, bucket, actions }),

  queryPatrolTaskDetail: (taskUuid: Id) => ({ taskUuid }),
  savePatrolTask: (result: Fields) => ({ result }),
  sendPatrolTask: (result: Fields) => ({ result }),
  queryPatrolList: (start = 0, limit = 10, xsxz?: string | string[]) => ({ start, limit, xsxz: joined(xsxz) }),
  queryPatrolCount: nothing,

  queryAssetStatusList: (start = 0, limit = 10, subBuroNo?: string) => ({ start, limit, subBuroNo }),
  queryAssetStatusDetail: (assetId: Id, subBuroNo?: string) => ({ assetId, subBuroNo }),
  queryAssetHistoryList: (devId: Id, measureTag: string) => ({ devId, measureTag }),

  queryTestReportList: page,
  saveByqsyReport: record,
  queryByqsyReport: uuidOnly,
  saveJdbhjyReport: record,
  queryJdbhjyReport: uuidOnly,
  saveJyyjdqdcsReport: record,
  queryJyyjdqdcsReport: uuidOnly,
  saveYhxblqyfxsyReport: record,
  queryYhxblqyfxsyReport: uuidOnly,
  saveZkdlqsyReport: record,
  queryZkdlqsyReport: uuidOnly,

  querySyglxx: (buro?: string) => ({ buro }),
  querySsgl: kindAt,
  querySyfdl: kindAt,
  querySyfdmx: kindAt,
  queryGfdzglxx: plant,
  queryGfdzdlmf: plant,
  queryGfdzssgl: plant,
  queryGfrepairList: pageAt,
  queryGffaultList: pageAt,
  epowersavefaulthd: record,
  queryGffaultDetail: uuidOnly,
  getEpowerSystemList: place,
  epowersaverepair: record,
  querygfrepairdetail: uuidOnly,
  epowerrepairsned: record,
  querygfrepairmodule: place,
  queryepowerdcu: (epowerid: Id) => ({ epowerid }),
  queryepowermeasuretag: nothing,
  // The arguments after `limit` are those of `plant`, so a change of its parameters carries over
  // to this method.
  querypvnbqlist: (start: number, limit: number, ...at: Parameters<typeof plant>) => ({ start, limit, ...plant(...at) }),
  querypvhlxlist: plant,
  querypvhlxdetail: (hlxid: Id) => ({ hlxid }),
  querypvwqxdetail: plant,
  querypvprofitdj: plant,
  querypvprofitsy: plantOver,
  // The tuple type adds `eletype` behind the parameters of `plantOver`; the pattern only names its
  // places so that the first six can be passed on.
  querypvchartgrid: (...[epowerid, buro, org, daytype, kssj, jssj, eletype]: [...Parameters<typeof plantOver>, eletype: string]) => ({
    ...plantOver(epowerid, buro, org, daytype, kssj, jssj),
    eletype,
  }),
  queryStation: (start: number, limit: number, name?: string) => ({ start, limit, name }),
  // Makes the compiler demand a converter for every row, with a result that the row's `send`
  // accepts. The casts further down rely on this check.
  queryStationMap: (name?: string) => ({ name }),
} satisfies { [Name in keyof Rows]: (...args: never[]) => Parameters<Rows[Name]['send']>[0] };

type Methods = { [Name in keyof Rows]: (...args: Parameters<(typeof argumentsOf)[Name]>) => Promise<unknown> };

/**
 * Widened so that a row can be looked up by a plain string. With `never` as its input type it
 * admits endpoints of any argument.
 */
const rows: Record<string, Endpoint<never, unknown>> = restRows;

const methods = Object.entries<(...args: never[]) => unknown>(argumentsOf).map(([name, convert]) => [
  name,
  async (...args: never[]) => call(rows[name]!, convert(...args) as never),
]);

/** The rows of `restRows` as functions. */
export const MSApi = {
  requestJson: (path: string, body: object) => call(restRow(path), body),
  ...(Object.fromEntries(methods) as Methods),
};
