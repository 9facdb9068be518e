import { Platform } from 'react-native';

import { ChartLineColors, DefaultLightColors } from '~/core/ui/colors';

const grey = 'rgba(0, 0, 0, 0.45)';
const faint = '#F0F0F0';

const axis = {
  axisLine: { lineStyle: { color: '#D9D9D9' } },
  axisTick: { show: false },
  axisLabel: { color: grey, fontSize: 10, hideOverlap: true },
  nameTextStyle: { color: grey, fontSize: 10 },
  splitLine: { lineStyle: { color: faint } },
};

const slider = {
  borderColor: faint,
  fillerColor: 'rgba(2, 123, 222, 0.1)',
  backgroundColor: 'transparent',
  showDetail: false,
  brushSelect: false,
  dataBackground: { lineStyle: { opacity: 0 }, areaStyle: { color: '#D9D9D9', opacity: 0.6 } },
  selectedDataBackground: { lineStyle: { opacity: 0 }, areaStyle: { color: DefaultLightColors.brand, opacity: 0.3 } },
  handleStyle: { color: '#FFFFFF', borderColor: DefaultLightColors.brand },
  moveHandleSize: 0,
};

/** A chart stands at once; only its changes move. */
const entrance = { animationDuration: 0 };

/** What every chart looks like unless its options say otherwise. */
export const look = {
  // On the phone each frame would draw every element anew.
  animation: Platform.OS === 'web',
  ...entrance,
  // These have times of their own.
  pie: entrance,
  tree: entrance,
  sankey: entrance,
  color: ChartLineColors,
  title: { textStyle: { color: grey, fontSize: 13, fontWeight: 'normal' } },
  categoryAxis: { ...axis, splitLine: { show: false } },
  timeAxis: { ...axis, splitLine: { show: false } },
  valueAxis: { ...axis, axisLine: { show: false }, splitNumber: 4 },
  legend: {
    itemWidth: 12,
    itemHeight: 8,
    itemGap: 12,
    textStyle: { color: grey, fontSize: 11 },
    pageIconColor: DefaultLightColors.brand,
    pageIconSize: 10,
    pageTextStyle: { color: grey, fontSize: 11 },
  },
  tooltip: {
    // As text, never markup: names come from the server, and the phone knows no markup anyway.
    renderMode: 'richText',
    confine: true,
    padding: [6, 8],
    borderWidth: 1,
    borderColor: 'rgba(0, 0, 0, 0.08)',
    textStyle: { color: 'rgba(0, 0, 0, 0.75)', fontSize: 11 },
    axisPointer: { lineStyle: { color: '#BFBFBF' }, shadowStyle: { color: 'rgba(2, 123, 222, 0.06)' } },
  },
  // The page scrolls on while a finger moves over a chart that can be zoomed; a phone's pinch arrives as a wheel.
  dataZoom: {
    preventDefaultMouseMove: false,
    zoomOnMouseWheel: Platform.OS === 'web' ? 'ctrl' : true,
    ...slider,
  },
  line: { symbol: 'circle', symbolSize: 4, lineStyle: { width: 1.5 } },
  bar: { barMaxWidth: 12 },
};
