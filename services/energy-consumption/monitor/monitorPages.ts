import { emptyOption } from '~/core/chart/emptyOption';
import { lineOption, type PlotSeries } from '~/core/chart/plotOption';

import type { CurveSet, DateType, PageType } from '../state/elecMonitor';
import { WaterOrGasType } from './endpoints';

type Fields = readonly [category: string, value: string];

interface Curve extends Omit<PlotSeries, 'values'> {
  title: string;
  of: 'load' | 'power';
  /** That of the chosen kind unless given. */
  unit?: string;
  /** Of a month's and a year's points; those of a day are always `time` and `value`. */
  month: Fields;
  year: Fields;
}

const drawCurve =
  ({ title: _title, of, unit: own, month, year, ...series }: Curve) =>
  (set: CurveSet, { dateType, dataUnit }: { dateType: DateType; dataUnit?: string }) => {
    const points = set[of];
    if (!points?.length) return emptyOption();
    const [category, value] = dateType === 'date' ? ['time', 'value'] : { month, year }[dateType];
    const unit = own ?? dataUnit;
    return lineOption({
      categories: points.map(point => String(point[category] ?? '')),
      series: [{ ...series, values: points.map(point => point[value]) }],
      measure: { unit, title: unit && `（${unit}）`, exact: true },
      legend: 'right',
    });
  };

const chartsOf = (...curves: Curve[]) => curves.map(curve => ({ title: curve.title, draw: drawCurve(curve) }));

const metered = { of: 'load', month: ['dataTime', 'dataValue'], year: ['dataTime', 'dataValue'] } as const;

/** The charts of each page, and the query for its kinds. */
export const monitorPages: Record<PageType, { kinds?: string; charts: ReturnType<typeof chartsOf> }> = {
  ElecMonitor: {
    charts: chartsOf(
      { title: '负荷曲线', name: '负荷', of: 'load', unit: 'kW', area: true, month: ['dataTime', 'avgLoad'], year: ['yf', 'avgLoad'] },
      { title: '电量曲线', name: '电量', of: 'power', unit: 'kWh', kind: 'bar', month: ['dataTime', 'dl'], year: ['yf', 'dl'] },
    ),
  },
  WaterMonitor: { kinds: WaterOrGasType.WATER, charts: chartsOf({ title: '用水曲线', name: '用水量', ...metered }) },
  GasMonitor: { kinds: WaterOrGasType.GAS, charts: chartsOf({ title: '流量曲线', name: '流量', area: true, ...metered }) },
};
