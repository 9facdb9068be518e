import { skipToken } from '@tanstack/react-query';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { EnergyTable, type Columns } from '~/core/energy/EnergyTable';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { PeriodBar } from '~/core/period/PeriodBar';
import { MONTH_OR_YEAR, usePeriod } from '~/core/period/usePeriod';
import { ListPicker } from '~/core/pick/ListPicker';

import { comparisonOption } from '../charts';
import { BarPage, Title } from '../layout';
import { BuildEnergyType, useEnergyKind } from '../pickers/energyKinds';
import { familyOf, nodeArgument, ScopePicker, ScopeSegments, useScope } from '../pickers/scope';
import { useArchitectureBuild, useArchitectureSystem } from '../pickers/treeChoices';
import { useFactory } from '../pickers/useFactory';
import { getComparison, type ComparisonRow } from './endpoints';

const columnsIn = (unit: string): Columns<ComparisonRow> => [
  ['日期', row => row.name, 1.2],
  [`本期能耗 （${unit}）`, row => row.curdata],
  [`上月同期 （${unit}）`, row => row.lastmdata],
  [`去年同期 （${unit}）`, row => row.lastydata],
  ['环比', row => row.hb],
  ['同比', row => row.tb],
];

function ComparisonAnalysis() {
  const [unit] = useFactory();
  const kinds = useEnergyKind(unit);
  const kind = kinds.value;
  const scope = useScope([useArchitectureBuild(), useArchitectureSystem()], kind);
  const period = usePeriod({ kinds: MONTH_OR_YEAR });
  const eletype = kind?.code === 'power' ? '1' : kind?.code;
  const analysis = useAnalysis(
    getComparison[familyOf(scope.node)],
    scope.node ? { ...nodeArgument(scope.node), ...daytypeAndTime(period), eletype } : skipToken,
    { waitsFor: [...scope.lists, kinds] },
  );
  return (
    <BarPage
      bar={
        <>
          <ListPicker {...kinds} style={{ width: 150 }} />
          {kind?.type === BuildEnergyType.POWER && <ScopeSegments scope={scope} />}
        </>
      }
    >
      <ScopePicker scope={scope} />
      <PeriodBar period={period} />
      <Title text="同环比" />
      <AnalysisChart analysis={analysis} draw={comparisonOption} given={kind?.unit ?? ''} height={200} />
      <EnergyTable columns={columnsIn(kind?.unit ?? '')} rows={analysis.data ?? []} />
    </BarPage>
  );
}

export const Comparison = withAuthCheck(ComparisonAnalysis, 'architectureComparison');
