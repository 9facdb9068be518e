/*
 * Compares one indicator of a building, or of a node in it, with its reference values, by month or
 * year. The chosen node, indicator and period form a single query, and its rows feed both the line
 * chart and the table below it. The indicator has a second role: it names the first series and the
 * second column, so chart and table are rebuilt from it as well as from the rows.
 */
import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { emptyOption } from '~/core/chart/emptyOption';
import { lineOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { EnergyTable, type Columns } from '~/core/energy/EnergyTable';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { PeriodBar } from '~/core/period/PeriodBar';
import { MONTH_OR_YEAR, usePeriod } from '~/core/period/usePeriod';

import { compared, seriesOf } from '../charts';
import { INDICATORS, type Indicator } from '../indicators';
import { BarPage, layout, Segments } from '../layout';
import { ArchitectureBuildPicker } from '../pickers/nodePickers';
import { useArchitectureBuild } from '../pickers/treeChoices';
import { getTargets, type TargetRow } from './endpoints';

/**
 * The value is read from zbz whichever indicator was asked for; only the heading changes. In the
 * last column a czpct that is undefined or empty leaves the cell blank instead of showing a lone
 * percent sign, while "5" becomes "5%".
 */
const columnsOf = ({ name, unit }: Indicator): Columns<TargetRow> => [
  ['日期', row => row.time, 1.2],
  [name + unit, row => row.zbz],
  ['先进值', row => row.gjbz],
  ['合理值', row => row.qybz],
  ['企业合理值偏差', row => row.cz],
  ['差值比例', ({ czpct = '' }) => (czpct === '' ? '' : `${czpct}%`)],
];

/**
 * The computed key puts the indicator's own name in the legend. Without rows the empty chart is
 * returned before any series is built.
 */
const targetOption = (rows: TargetRow[], { name, unit }: Indicator) =>
  rows.length
    ? lineOption({
        ...compared(unit),
        categories: rows.map(row => row.time),
        series: seriesOf(rows, { [name]: 'zbz', 先进值: 'gjbz', 合理值: 'qybz', 历史最优: 'best' }),
        straight: true,
      })
    : emptyOption();

function TargetAnalysis() {
  const [node, , lists] = useArchitectureBuild();
  const [indicator, setIndicator] = useState<Indicator>(INDICATORS[0]);
  const period = usePeriod({ kinds: MONTH_OR_YEAR });
  // zbtype is part of the query, so another indicator means another request and not a new view of
  // the same rows.
  const targets = useAnalysis(getTargets, node ? { sbid: node.id, zbtype: indicator.zbtype, ...daytypeAndTime(period) } : skipToken, {
    waitsFor: lists,
  });
  return (
    <BarPage bar={<ArchitectureBuildPicker style={layout.fill} />}>
      <PeriodBar period={period} dateWidth={100} />
      <Segments<Indicator> options={INDICATORS} value={indicator} onValueChange={setIndicator} />
      <AnalysisChart analysis={targets} draw={targetOption} given={indicator} height={220} />
      <EnergyTable columns={columnsOf(indicator)} rows={targets.data ?? []} />
    </BarPage>
  );
}

export const Target = withAuthCheck(TargetAnalysis, 'architectureTarget');
