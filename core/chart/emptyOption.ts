import type { ChartOption } from './useChart';

/** What a chart shows while there is nothing to draw. */
export const emptyOption = (text = '无数据'): ChartOption => ({ title: { text, left: 'center', top: 'center' } });
