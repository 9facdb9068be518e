import type { Href } from 'expo-router';

import type { SettleIncomeType } from './kinds';
import { formatMonth, type Month } from './months';
import type { Viewer } from './useViewer';

export const stationIncomeLink = (orgNo: string, type: SettleIncomeType, month: Month): Href => ({
  pathname: '/pv-statement/settle-income/principals',
  params: { orgNo, type, date: formatMonth(month) },
});

export const rankingLink = (type: SettleIncomeType, { year, month }: Month): Href => ({
  pathname: '/pv-statement/income-rank',
  params: { year, month, type },
});

/** The first statement whose title contains `prefer` starts open. */
export const settlementLink = (meterPointId: string, { year, month }: Month, prefer?: string): Href => ({
  pathname: '/pv-statement/settlement/detail',
  params: { year, month, meterPointId, ...(prefer && { prefer }) },
});

export const incomeStatementLink = (id: string, type: Viewer, meterPointId?: string): Href => ({
  pathname: '/pv-statement/income-statement/[id]',
  params: { id, type, ...(meterPointId && { meterPointId }) },
});
