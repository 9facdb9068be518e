import { View } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { tapsOnly } from '~/core/chart/chartGestures';
import { emptyOption } from '~/core/chart/emptyOption';
import { CommonTabView } from '~/core/kit/CommonTabView';

import { CHART_RATIO, quantityOption } from '../figures/quantityOption';
import type { SellingNode } from '../state/orgTree';
import { listChartRows, type BoardArgs, type ChartRow } from './endpoints';
import { QUANTITIES, UNIT } from './quantities';

function draw(rows: ChartRow[]) {
  const months = rows.map(({ statisticYm }) => String(statisticYm ?? ''));
  const series = QUANTITIES.map(({ field, name, color }) => ({ name, color, values: rows.map(row => row[field]) }));
  return rows.length ? quantityOption(months, series, UNIT) : emptyOption();
}

const ElecChart = (args: BoardArgs) => <AnalysisChart analysis={useAnalysis(listChartRows, args)} draw={draw} gesture={tapsOnly} />;

/** The pager draws a view for each page that it is given, so of thousands it gets a run at a time, with a neighbour at each end. */
const RUN = 20;

interface ChartPagerProps {
  args: BoardArgs;
  companies: readonly SellingNode[];
  company?: SellingNode;
  onCompanyChange: (company?: SellingNode) => void;
}

/** The chart of the whole condition, and behind it that of each company. */
export function ChartPager({ args, companies, company, onCompanyChange }: ChartPagerProps) {
  const current = companies.findIndex(({ key }) => key === company?.key) + 1;
  const runStart = current - (current % RUN);
  const first = Math.max(runStart - 1, 0);
  const routes = [undefined, ...companies]
    .slice(first, runStart + RUN + 1)
    .map((own, at) => ({ key: own?.key ?? '@all', own, isNear: Math.abs(first + at - current) <= 1 }));
  const { startMonth, endMonth } = args;

  return (
    <View style={{ aspectRatio: CHART_RATIO }}>
      <CommonTabView
        key={runStart}
        routes={routes}
        index={current - first}
        onIndexChange={at => onCompanyChange(routes[at]?.own)}
        tabBarPosition="none"
        lazy={false}
        renderScene={({ route: { own, isNear } }) =>
          isNear && <ElecChart {...(own ? { startMonth, endMonth, companyNo: own.id } : args)} />
        }
      />
    </View>
  );
}
