import { useMemo } from 'react';
import { View } from 'react-native';

import { useAnalysis, type Analysis } from '~/core/analysis/useAnalysis';
import { AppECharts } from '~/core/chart/AppECharts';
import { barOption } from '~/core/chart/plotOption';
import { notifyError } from '~/core/kit/errorNotice';
import { usePeriod } from '~/core/period/usePeriod';
import type { Source } from '~/core/query/useRequest';

import { daytypeAndTime } from '../commonDateTypeConfig';
import type { Columns } from '../EnergyTable';
import { AnalysisTable } from './AnalysisTable';
import type { DeviceRankRow } from './deviceRank';
import { UnitPage, type Unit, type UnitChoice } from './UnitPage';

const columns: Columns<DeviceRankRow> = [
  ['排名', (_, index) => index + 1, 0.7],
  ['时间', row => row.time, 1.2],
  ['设备名称', row => row.sbmc, 1.2],
  ['用电量(kWh)', row => row.ele],
  ['总用电量(kWh)', row => row.facele],
  ['能耗占比(%)', row => row.pct],
];

/** So many names can be read in the chart's height; the others come by a drag or a pinch. */
const BARS_IN_VIEW = 8;

function EnergyChart({ ranking: { data: rows, loading }, axisName }: { ranking: Analysis<DeviceRankRow[]>; axisName: string }) {
  const isBlank = loading && !rows;
  const option = useMemo(() => {
    if (isBlank) return null;
    const [names, values] = [rows?.map(row => row.sbmc) ?? [], rows?.map(row => row.ele) ?? []];
    return {
      ...barOption({ horizontal: true, categories: names, series: [{ name: '用电量', values }], measure: { exact: true } }),
      grid: { left: 0, right: 35, top: 4, bottom: '3%', outerBoundsMode: 'same' },
      xAxis: { type: 'value', name: axisName, nameGap: 6, splitNumber: 3, boundaryGap: [0, '25%'] },
      dataZoom: { type: 'inside', yAxisIndex: 0, startValue: 0, endValue: BARS_IN_VIEW - 1 },
    };
  }, [isBlank, rows, axisName]);
  return (
    <View style={{ height: 200, marginBottom: 20 }}>
      <AppECharts option={option} />
    </View>
  );
}

interface Props<U, Query> {
  unitChoice: UnitChoice<U>;
  source: Source<Query, DeviceRankRow[]>;
  /** Adds the unit's id under the name that the area's service knows. */
  queryOf: (unitId: string | undefined, period: ReturnType<typeof daytypeAndTime>) => Query;
  /** Of the chart's values; "kWh" unless given. */
  axisName?: string;
}

/** A unit's equipment by its use of electricity, in the server's order. */
export function EquipmentRanking<U extends Unit, Query>({ unitChoice, source, queryOf, axisName = 'kWh' }: Props<U, Query>) {
  const [unit, , units] = unitChoice;
  const period = usePeriod();
  const ranking = useAnalysis(source, queryOf(unit?.id, daytypeAndTime(period)), {
    waitsFor: [units],
    keepsResult: true,
    onError: notifyError,
  });
  return (
    <UnitPage unitChoice={unitChoice} period={period}>
      <AnalysisTable analysis={ranking} columns={columns} header={<EnergyChart ranking={ranking} axisName={axisName} />} />
    </UnitPage>
  );
}
