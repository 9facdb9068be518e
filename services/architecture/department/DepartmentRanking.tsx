import { skipToken } from '@tanstack/react-query';
import { useMemo, useState } from 'react';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { barOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { EnergyTable, type Columns } from '~/core/energy/EnergyTable';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { PeriodBar } from '~/core/period/PeriodBar';
import { usePeriod } from '~/core/period/usePeriod';
import { ListPicker } from '~/core/pick/ListPicker';
import { useListChoice } from '~/core/pick/useListChoice';

import { rankingPlot } from '../charts';
import { BarPage, layout, Segments } from '../layout';
import { DEFAULT_ENERGY_TYPE, ENERGY_LIST } from '../pickers/energyKinds';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { getRanking, type Rank } from './endpoints';

const RANKINGS = [
  { zbtype: 10, name: '按总能耗', series: '总能耗', per: '' },
  { zbtype: 20, name: '按单位面积能耗', series: '单位面积能耗', per: '/㎡' },
  { zbtype: 30, name: '按人均能耗', series: '人均能耗', per: '/人' },
];

const columns: Columns<Rank> = [
  ['日期', rank => rank.time],
  ['部门名称', rank => rank.deptname],
  ['总能耗', rank => rank.v],
  ['排名', (_, index) => index + 1],
];

function rankingOption(ranks: Rank[], { series, unit }: { series: string; unit: string }) {
  const [names, values] = [ranks.map(rank => rank.deptname), ranks.map(rank => rank.v)];
  return barOption({ ...rankingPlot(series, unit, names, values), legend: 'right' });
}

function Ranking() {
  const [unit, , units] = useFactory();
  const kinds = useListChoice({ items: ENERGY_LIST });
  const kind = kinds.value ?? DEFAULT_ENERGY_TYPE;
  const [by, setBy] = useState(RANKINGS[0]!);
  const period = usePeriod();
  const ranks = useAnalysis(
    getRanking,
    unit ? { sbid: unit.id, eletype: kind.id, ...daytypeAndTime(period), zbtype: by.zbtype } : skipToken,
    { waitsFor: [units] },
  );
  const words = useMemo(() => ({ series: by.series, unit: kind.unit + by.per }), [by, kind]);
  return (
    <BarPage
      bar={
        <>
          <FactoryPicker style={layout.fill} />
          <ListPicker {...kinds} style={{ width: 120 }} />
        </>
      }
    >
      <PeriodBar period={period} />
      <Segments options={RANKINGS} value={by} onValueChange={setBy} />
      {ranks.failed ? (
        <AnalysisEmpty analysis={ranks} />
      ) : (
        <>
          <AnalysisChart analysis={ranks} draw={rankingOption} given={words} height={200} />
          <EnergyTable columns={columns} rows={ranks.data ?? []} />
        </>
      )}
    </BarPage>
  );
}

export const DepartmentRanking = withAuthCheck(Ranking, 'architectureDepartmentRanking');
