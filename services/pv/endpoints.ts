import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listIn, listOf, Shown } from '~/core/api/replyParts';
import { restRows } from '~/core/api/restRows';
import { checkedResult, plain } from '~/core/api/takes';
import { asNoticeError } from '~/core/errors/errorWording';

import { QuotedChartSeries } from './QuotedChartSeries';

/** A record of these fields, each shown as it came. */
const shownRecord = <Field extends string>(...fields: Field[]) =>
  z.object(Object.fromEntries(fields.map(field => [field, Shown])) as Record<Field, typeof Shown>);

const Overview = shownRecord('dzsl', 'zjrl', 'jco2', 'jtree', 'curddl', 'curmdl', 'curydl', 'totadl', 'curdate');
export type Overview = z.infer<typeof Overview>;

export const getOverview = endpoint({ ...restRows.querySyglxx, take: plain(Overview) });
export const getTotalPower = endpoint({ ...restRows.querySsgl, take: plain(QuotedChartSeries) });
export const getTotalEnergy = endpoint({ ...restRows.querySyfdl, take: plain(QuotedChartSeries) });

/** The service has named no series. Users are told of it by no toast. */
export class NoSeriesError extends Error {}

const hasLists = (reply: unknown, ...fields: string[]) => fields.every(field => Object(reply)[field]);

export const getEnergyByStation = endpoint({
  ...restRows.querySyfdmx,
  take(reply) {
    if (!hasLists(reply, 'cat', 'data')) throw new NoSeriesError();
    return plain(QuotedChartSeries)(reply);
  },
});

const EpowerStationInfo = shownRecord('zjrl', 'fdgl', 'drfd', 'drsy', 'ljfd', 'ljsy', 'pic', 'latitude', 'longitude').extend({
  id: Label,
  name: Label,
});
export type EpowerStationInfo = z.infer<typeof EpowerStationInfo>;

export const getStations = endpoint({ ...restRows.queryStation, take: checkedResult(listOf(EpowerStationInfo)) });

/** For the picker, which heeds no status. */
export const getStationChoices = endpoint({
  ...restRows.queryStation,
  name: 'pv/station-choices',
  take: plain(listIn('result', EpowerStationInfo)),
});

const StationProfileRecord = shownRecord('gfdzpicstr', 'zjrl', 'yxzt', 'ssgl', 'tysj', 'jco2', 'jtree');

const StationEnergyRecord = shownRecord('dayele', 'monthele', 'yearele', 'daymf', 'monthmf', 'yearmf', 'daypct', 'monthpct', 'yearptc');

export const getStationProfile = endpoint({ ...restRows.queryGfdzglxx, take: plain(StationProfileRecord) });
export const getStationEnergy = endpoint({ ...restRows.queryGfdzdlmf, take: plain(StationEnergyRecord) });
export const getStationPower = endpoint({ ...restRows.queryGfdzssgl, take: plain(QuotedChartSeries) });

const [Labels, Values] = [listOf(Label), listOf(Shown)];
const StationChartGridRecord = shownRecord('sjd', 'totalyfdl', 'totalfdl', 'percent', 'xljb').extend({
  cat1: Labels,
  data1: Values,
  cat2: Labels,
  data2: Values,
  catgl: Labels,
  datagl: Values,
});
export type StationChartGridRecord = z.infer<typeof StationChartGridRecord>;

export const getStationCharts = endpoint({
  ...restRows.querypvchartgrid,
  take(reply) {
    if (!hasLists(reply, 'cat1', 'data1')) throw asNoticeError('加载失败');
    return plain(StationChartGridRecord)(reply);
  },
});

const StationPriceRecord = shownRecord('gjbt', 'cjbt', 'sjbt', 'qybt', 'jfdj', 'gfdj', 'pdj', 'gdj');

/** Gives null for a reply without prices. */
export const getStationPrices = endpoint({
  ...restRows.querypvprofitdj,
  take: reply => ('gjbt' in Object(reply) ? plain(StationPriceRecord)(reply) : null),
});

export const getStationIncome = endpoint({ ...restRows.querypvprofitsy, take: plain(shownRecord('btsy', 'zfzysy').catch({})) });
