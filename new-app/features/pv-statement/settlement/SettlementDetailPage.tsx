import { useQuery } from '@tanstack/react-query';

import { UserAccessibleError } from '~/core/errors/userAccessible';
import { BoundaryWithQueryErrorReset } from '~/core/ui/Boundary';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';

import { Empty, Page, Panel } from '../controls/Page';
import { readMonth } from '../months';
import { querySettlementList } from '../queries';
import { useSearchParams } from '../useSearchParams';
import { MeteringPointSettlementView } from './MeteringPointSettlementView';
import { reportsOf } from './rows';

function Reports() {
  const { meterPointId, prefer, ...params } = useSearchParams();
  const { year, month } = readMonth(params.year, params.month);
  if (year === undefined || month === undefined) throw new UserAccessibleError('年份或月份无效');
  const { data, error, refetch } = useQuery(querySettlementList({ year, month }));
  if (error && !data) {
    return (
      <Fallback>
        <FallbackResponse error={error} onRetry={() => void refetch()} />
      </Fallback>
    );
  }
  const reports = data?.flatMap(reportsOf).filter(report => report.measurePointId === meterPointId && report.settlementList?.length);
  if (!reports?.length) return <Empty>无结算单数据</Empty>;
  return reports.map((report, at) => (
    <Panel key={at} className="py-0">
      <MeteringPointSettlementView report={report} prefer={prefer} />
    </Panel>
  ));
}

/** The statements of one metering point in one month. */
export const SettlementDetailPage = () => (
  <Page className="bg-muted">
    <BoundaryWithQueryErrorReset>
      <Reports />
    </BoundaryWithQueryErrorReset>
  </Page>
);
