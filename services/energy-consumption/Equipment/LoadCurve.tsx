import { useMemo } from 'react';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { emptyOption } from '~/core/chart/emptyOption';
import { lineOption } from '~/core/chart/plotOption';
import { commonDateTypeConfig } from '~/core/energy/commonDateTypeConfig';
import { notifyError } from '~/core/kit/errorNotice';
import { periodText, type Period } from '~/core/period/period';

import { curveSpan } from '../state/elecMonitor';
import { getLoadCurve, type LoadPoint, type UseRatio } from './endpoints';

interface Props {
  machine: UseRatio;
  period: Period;
}

const LABELS = { day: 'time', month: 'dataTime', year: 'yf' } as const;

function loadOption(points: LoadPoint[], { machine, period }: Props) {
  if (!points.length) return emptyOption();
  const line = (name: string, field: keyof LoadPoint) => ({ name, values: points.map(point => point[field]) });
  const loads =
    period.kind === 'day'
      ? [line('实时负荷', 'value'), { name: '平均负荷', values: machine.averageLoad }]
      : [line('最大负荷', 'maxLoad'), line('最小负荷', 'minLoad'), line('平均负荷', 'avgLoad')];
  return lineOption({
    title: `负荷曲线/${machine.equipmentName}${periodText(period)}`,
    categories: points.map(point => point[LABELS[period.kind]]),
    series: [...loads, { name: '额定功率', values: machine.ratedPower }],
    measure: { title: '(kWh)', exact: true },
    straight: true,
    zoom: true,
  });
}

/** A machine's load over a period, against its rated power. */
export function LoadCurve({ machine, period }: Props) {
  const { step, ...span } = curveSpan(commonDateTypeConfig.commonDateTypes[period.kind], period.start);
  const curve = useAnalysis(getLoadCurve, { nodeId: machine.uuid, type: `queryLoadFor${step}`, ...span }, { onError: notifyError });
  return <AnalysisChart analysis={curve} draw={loadOption} given={useMemo(() => ({ machine, period }), [machine, period])} />;
}
