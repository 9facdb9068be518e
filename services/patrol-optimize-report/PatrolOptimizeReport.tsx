import { skipToken } from '@tanstack/react-query';

import { usePagingListSWR } from '~/core/paging/usePagingSWR';

import { createMonthlyReports } from './createMonthlyReports';
import { getPatrolReports } from './endpoints';

export const PatrolOptimizeReport = createMonthlyReports(function usePatrolReports(org, month) {
  return usePagingListSWR(getPatrolReports, ({ start, limit }) => (org ? { month, subburo: org.orgNo, start, limit } : skipToken))[0];
});
