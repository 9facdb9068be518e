import { skipToken } from '@tanstack/react-query';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { pieOption } from '~/core/chart/pieOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { chart } from '~/core/kit/colors';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import type { CalendarKind } from '~/core/period/period';
import { PeriodBar } from '~/core/period/PeriodBar';
import { usePeriod } from '~/core/period/usePeriod';

import { comparisonOption, slicesOf, trendOption } from '../charts';
import { BarPage, layout, Title } from '../layout';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { loadOverview, type DepartmentOverview } from './endpoints';

const drawPie = ({ shares }: DepartmentOverview) => ({
  ...pieOption({ slices: slicesOf(shares), colors: chart, selectable: true }),
  tooltip: { trigger: 'item', formatter: '用电构成\n{b} : {c} ({d}%)' },
});
const drawTrend = ({ shares }: DepartmentOverview, kind: CalendarKind) => trendOption(shares, kind);
const drawComparison = ({ comparison }: DepartmentOverview) => comparisonOption(comparison, 'kWh');

function Overview() {
  const [unit, , units] = useFactory();
  const period = usePeriod();
  const analysis = useAnalysis(loadOverview, unit ? { sbid: unit.id, ...daytypeAndTime(period) } : skipToken, {
    waitsFor: [units],
  });
  return (
    <BarPage bar={<FactoryPicker style={layout.fill} />}>
      <PeriodBar period={period} />
      {analysis.failed ? (
        <AnalysisEmpty analysis={analysis} />
      ) : (
        <>
          <Title text="用电构成" />
          <AnalysisChart analysis={analysis} draw={drawPie} height={200} />
          <Title text="分户用电趋势" />
          <AnalysisChart analysis={analysis} draw={drawTrend} given={period.kind} height={200} />
          <Title text="同环比" />
          <AnalysisChart analysis={analysis} draw={drawComparison} height={200} />
        </>
      )}
    </BarPage>
  );
}

export const DepartmentMain = withAuthCheck(Overview, 'architectureDepartmentMain');
