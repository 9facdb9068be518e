import { endpoint, type Take } from '~/core/api/endpoint';
import { entity, list, page } from '~/core/api/takes';
import { CHARGE_CENTER } from '~/new-app/features/fee/endpoints';

import { formatMonth, type Month } from './months';
import {
  IncomeStatement,
  IncomeStatementItem,
  MonthIncomeProfile,
  PVSettlementSchema,
  ServerMonthIncomeProfile,
  YearIncomeProfile,
} from './records';

const PV_STATEMENT = 'PV_STATEMENT';
const STATION = `${CHARGE_CENTER}/app/station-profit`;
const USER = `${CHARGE_CENTER}/app/user-profit`;

/** Without a station, the service goes by who is signed in. */
export type MonthOfStation = Month & { orgNo?: string };

const row = <Args, Reply>(name: string, path: string, bodyOf: (args: Args) => object, take: Take<Reply>) =>
  endpoint({ name: [PV_STATEMENT, name], via: 'micro', path, send: (args: Args) => ({ json: bodyOf(args) }), take });

const yearBody = ({ orgNo, year }: Omit<MonthOfStation, 'month'>) => ({ orgNo, year: String(year) });
const monthBody = (args: MonthOfStation) => ({ orgNo: args.orgNo, month: formatMonth(args) });

const yearRow = (scope: string, family: string) =>
  row(`year-income-profile-of-${scope}`, `${family}/year/query`, yearBody, entity(YearIncomeProfile));

export const getYearIncomeProfileOfServer = yearRow('server', STATION);
export const getYearIncomeProfileOfStation = yearRow('station', STATION);
export const getYearIncomeProfileOfStationUser = yearRow('station-user', USER);

const monthRow = <Reply>(scope: string, path: string, take: Take<Reply>) => row(`month-income-profile-of-${scope}`, path, monthBody, take);

export const getMonthIncomeProfileOfServer = monthRow('server', `${STATION}/month/query`, entity(ServerMonthIncomeProfile));
export const getMonthIncomeProfileOfStation = monthRow('station', `${STATION}/detail/query`, entity(MonthIncomeProfile));
export const getMonthIncomeProfileOfStationUser = monthRow('station-user', `${USER}/detail/query`, entity(MonthIncomeProfile));

/** A whole year without `month`. */
export interface StatementPeriod {
  year: number;
  month?: number;
}

const listBody = ({ year, month, pageNo }: StatementPeriod & { pageNo: number }) => ({
  year: String(year),
  month: month === undefined ? undefined : formatMonth({ year, month }),
  pageNo,
  pageSize: 20,
});

const listRow = (name: string, family: string) => row(name, `${family}/revert/list`, listBody, page(IncomeStatementItem));

export const getIncomeStatementList = listRow('income-statement-list', STATION);
export const getIncomeStatementListOfStationUser = listRow('income-statement-list-of-station-user', USER);

const detailRow = (name: string, family: string) =>
  endpoint({
    name: [PV_STATEMENT, name],
    via: 'micro',
    path: (uuid: string) => `${family}/detail/${encodeURIComponent(uuid)}`,
    send: () => ({}),
    take: list(IncomeStatement),
  });

export const getIncomeStatementDetail = detailRow('income-statement', STATION);
export const getIncomeStatementDetailOfStationUser = detailRow('income-statement-of-station-user', USER);

export const getSettlementList = endpoint({
  name: [PV_STATEMENT, 'settlement-list'],
  via: 'micro',
  path: 'es-microservice-business/pvesl/v2/app/getFullInfoSettlementList',
  send: (args: MonthOfStation) => ({ query: { filterOrgNo: args.orgNo, settlementMonth: formatMonth(args) } }),
  take: list(PVSettlementSchema),
});
