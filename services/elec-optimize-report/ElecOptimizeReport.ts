import { skipToken } from '@tanstack/react-query';

import { useListSWR } from '~/core/paging/usePagingSWR';
import { createMonthlyReports } from '~/services/patrol-optimize-report/createMonthlyReports';

import { getOptimizeReports } from './endpoints';

export const ElecOptimizeReport = createMonthlyReports(function useOptimizeReports(org, reportDate) {
  return useListSWR(getOptimizeReports, org ? { orgNo: org.orgNo, orgType: org.orgType, reportDate } : skipToken)[0];
});
