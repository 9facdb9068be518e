import { infiniteQueryOptions } from '@tanstack/react-query';

import { pagesOf, queryOf } from '~/core/api/call';
import { OrgAgentAppCodes, queryPrincipalOrgs } from '~/core/people/queries';

import * as rows from './endpoints';
import type { Month } from './months';
import type { Viewer } from './useViewer';

/** An operator asks about a station; a customer is known by its sign-in. */
export const scopes = {
  station: {
    year: rows.getYearIncomeProfileOfStation,
    month: rows.getMonthIncomeProfileOfStation,
    list: rows.getIncomeStatementList,
    detail: rows.getIncomeStatementDetail,
    listedBy: 'month',
    roleField: 'manageStationRole',
  },
  user: {
    year: rows.getYearIncomeProfileOfStationUser,
    month: rows.getMonthIncomeProfileOfStationUser,
    list: rows.getIncomeStatementListOfStationUser,
    detail: rows.getIncomeStatementDetailOfStationUser,
    listedBy: 'year',
    roleField: 'stationRole',
  },
} as const;

export const queryStations = () => queryPrincipalOrgs(OrgAgentAppCodes.PV_STATEMENT);

export const queryYearIncomeProfileOfServer = (year: number) => queryOf(rows.getYearIncomeProfileOfServer, { year });

export const queryMonthIncomeProfileOfServer = (month: Month) => queryOf(rows.getMonthIncomeProfileOfServer, month);

export const queryYearIncomeProfile = (viewer: Viewer, { orgNo, year }: rows.MonthOfStation) =>
  queryOf(scopes[viewer].year, { orgNo, year });

export const queryMonthIncomeProfile = (viewer: Viewer, month: rows.MonthOfStation) => queryOf(scopes[viewer].month, month);

export function infiniteQueryIncomeStatementList(viewer: Viewer, { year, month }: Month) {
  const { list, listedBy } = scopes[viewer];
  const period = listedBy === 'year' ? { year } : { year, month };
  return infiniteQueryOptions({ ...pagesOf(list, period), select: ({ pages }) => pages.flatMap(page => page.list) });
}

export const queryIncomeStatement = (viewer: Viewer, uuid: string) => queryOf(scopes[viewer].detail, uuid);

export const querySettlementList = (month: Month) => queryOf(rows.getSettlementList, month);
