import { skipToken } from '@tanstack/react-query';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { emptyOption } from '~/core/chart/emptyOption';
import { stackedOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { EnergyTable, type Columns } from '~/core/energy/EnergyTable';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { PeriodBar } from '~/core/period/PeriodBar';
import { MONTH_OR_YEAR, usePeriod } from '~/core/period/usePeriod';
import { ListPicker } from '~/core/pick/ListPicker';
import { useListChoice } from '~/core/pick/useListChoice';

import { compared, seriesOf } from '../charts';
import { BarPage } from '../layout';
import { DEFAULT_ENERGY_TYPE } from '../pickers/energyKinds';
import { familyOf, nodeArgument, ScopePicker, ScopeSegments, useScope } from '../pickers/scope';
import { useArchitectureBuild, useArchitectureDepartment, useArchitectureSystem } from '../pickers/treeChoices';
import { getFees, type FeeRow } from './endpoints';

/** Only electricity has tariff periods. */
const KINDS = [DEFAULT_ENERGY_TYPE];

const columns: Columns<FeeRow> = [
  ['日期', row => row.time, 1.2],
  ['尖时段（kWh）', row => row.data1],
  ['峰时段（kWh）', row => row.data2],
  ['平时段（kWh）', row => row.data3],
  ['谷时段（kWh）', row => row.data4],
  ['总电量（kWh）', row => row.datatotal, 1.2],
  ['平均电价(元/度)', row => row.pjdj, 0.9],
];

const costOption = (rows: FeeRow[]) =>
  rows.length
    ? stackedOption({
        ...compared('kWh'),
        categories: rows.map(row => row.time),
        series: seriesOf(rows, { 尖: 'data1', 峰: 'data2', 平: 'data3', 谷: 'data4' }),
      })
    : emptyOption();

function CostAnalysis() {
  const kinds = useListChoice({ items: KINDS });
  const scope = useScope([useArchitectureBuild(), useArchitectureSystem(), useArchitectureDepartment()]);
  const period = usePeriod({ kinds: MONTH_OR_YEAR });
  const fees = useAnalysis(
    getFees[familyOf(scope.node)],
    scope.node ? { ...nodeArgument(scope.node), ...daytypeAndTime(period) } : skipToken,
    { waitsFor: scope.lists },
  );
  return (
    <BarPage
      bar={
        <>
          <ListPicker {...kinds} style={{ width: 150, flexShrink: 1 }} />
          <ScopeSegments scope={scope} />
        </>
      }
    >
      <ScopePicker scope={scope} />
      <PeriodBar period={period} />
      <AnalysisChart analysis={fees} draw={costOption} height={220} />
      {fees.data && <EnergyTable columns={columns} rows={fees.data} style={{ marginHorizontal: -8 }} />}
    </BarPage>
  );
}

export const Cost = withAuthCheck(CostAnalysis, 'architectureCost');
