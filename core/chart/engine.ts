// Only this folder's surfaces may import the renderer: the bundler moves whatever two late chunks share into the
// app's first load. A screen whose options name another part of the renderer adds that part here.
import 'echarts/lib/chart/bar';
import 'echarts/lib/chart/custom';
import 'echarts/lib/chart/line';
import 'echarts/lib/chart/pie';
import 'echarts/lib/chart/sankey';
import 'echarts/lib/chart/tree';
import 'echarts/lib/component/dataset';
import 'echarts/lib/component/dataZoom';
import 'echarts/lib/component/grid';
import 'echarts/lib/component/legend';
import 'echarts/lib/component/markLine';
import 'echarts/lib/component/markPoint';
import 'echarts/lib/component/title';
import 'echarts/lib/component/toolbox';
import 'echarts/lib/component/tooltip';
import 'echarts/lib/component/visualMapPiecewise';
import { init, registerTheme } from 'echarts/core';

import { look } from './look';

for (const name of ['light', 'v5']) registerTheme(name, look);

/** Draws as SVG, in Chinese; a surface registers the renderer of its platform. */
export const createChart = (element: HTMLElement, theme: string) => init(element, theme, { renderer: 'svg', locale: 'ZH' });
