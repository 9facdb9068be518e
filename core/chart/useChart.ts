import type { EChartsCoreOption, EChartsType } from 'echarts/core';
import { useEffect, useLayoutEffect, useRef, type RefObject } from 'react';

import { createChart } from './engine';

export type ChartOption = EChartsCoreOption;
export type Chart = EChartsType;

export interface ChartSize {
  width: number;
  height: number;
}

export interface Drawing extends ChartSize {
  option?: ChartOption | null;
  theme: string;
  onChartReady?: (chart: Chart) => void;
}

/** Keeps one chart on its element, as long as that is shown. */
export function useChart(element: RefObject<unknown>, { option, theme, width, height, onChartReady }: Drawing) {
  const chart = useRef<Chart>(null);
  useLayoutEffect(() => {
    const created = createChart(element.current as HTMLElement, theme);
    chart.current = created;
    return () => created.dispose();
  }, []); // oxlint-disable-line react/exhaustive-deps
  useEffect(() => chart.current?.setTheme(theme), [theme]);
  useEffect(() => chart.current?.resize({ width, height }), [width, height]);
  useEffect(() => {
    if (option) chart.current?.setOption(option, { notMerge: true });
    else chart.current?.clear();
  }, [option]);
  useEffect(() => {
    if (chart.current) onChartReady?.(chart.current);
  }, [onChartReady]);
}
