import { useMemo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { AppECharts } from '~/core/chart/AppECharts';
import type { EChartsProps } from '~/core/chart/ECharts';
import { emptyOption } from '~/core/chart/emptyOption';
import type { ChartOption } from '~/core/chart/useChart';

import { AnalysisCover } from './AnalysisView';
import type { Analysis } from './useAnalysis';

export interface AnalysisChartProps<Result, Given> extends Pick<EChartsProps, 'gesture'> {
  analysis: Analysis<Result>;
  /** A constant: the chart is drawn anew only for another result, or another `given`. */
  draw: (data: NonNullable<Result>, given: Given) => ChartOption;
  /** What else the drawing needs, such as the unit. */
  given?: Given;
  /** Without one it fills its parent. */
  height?: number;
  /** False where a HUD shows the wait. */
  spinner?: boolean;
  /** False where one `AnalysisCover` around several charts tells of wait and failure. */
  covered?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The chart of an analysis; "无数据" while there is no result and none is on its way. */
export function AnalysisChart<Result, Given = undefined>(props: AnalysisChartProps<Result, Given>) {
  const { analysis, draw, given, height, spinner, covered = true, gesture, style } = props;
  const { data } = analysis;
  const isBlank = data == null && (analysis.loading || analysis.failed);
  const option = useMemo(() => (isBlank ? null : data == null ? emptyOption() : draw(data, given as Given)), [isBlank, data, draw, given]);
  return (
    <AnalysisCover analysis={covered ? analysis : {}} spinner={spinner} style={[height ? { height } : { flex: 1 }, style]}>
      <AppECharts option={option} gesture={gesture} />
    </AnalysisCover>
  );
}
