import dayjs from 'dayjs';
import { View } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { dragsSideways } from '~/core/chart/chartGestures';
import { useConstant } from '~/core/tools/reactHooks';

import { CHART_RATIO } from '../figures/quantityOption';
import { useNodeFigures, type NodeProps } from '../figures/useNodeFigures';
import { drawDeviations, drawMetered, drawQuantities, monthLabels, type DrawMonths } from './chartOptions';
import { getEpowerChart } from './endpoints';

/** All charts of a node share one request. */
function MonthsChart({ draw, ...props }: NodeProps & { draw: DrawMonths }) {
  const analysis = useNodeFigures(getEpowerChart, props, ({ id, type }) => ({ id, type }));
  const months: readonly string[] = useConstant(() => monthLabels(dayjs()));
  return (
    <View style={{ aspectRatio: CHART_RATIO }}>
      <AnalysisChart analysis={analysis} draw={draw} given={months} gesture={dragsSideways} />
    </View>
  );
}

/** Declared and metered electricity of the last twelve months; for a declaration only the metered. */
export const ReportElecChart = ({ suitForDeclareElec, ...props }: NodeProps & { suitForDeclareElec?: boolean }) => (
  <MonthsChart {...props} draw={suitForDeclareElec ? drawMetered : drawQuantities} />
);

export const DeviationChart = (props: NodeProps) => <MonthsChart {...props} draw={drawDeviations} />;
