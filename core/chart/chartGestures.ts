// On a phone a chart takes every drag that begins on it. These leave some to what lies around it; a browser needs none.
import type { RNGestureHandlerGesture } from '@wuba/react-native-echarts/svgChart';

const SLOP = 10;

/** For a chart with a data window, in a page that scrolls up and down. */
export const dragsSideways: RNGestureHandlerGesture = ([pan, , tap]) => [pan.activeOffsetX([-SLOP, SLOP]).failOffsetY([-SLOP, SLOP]), tap];

/** For a chart that is a page of a pager. */
export const tapsOnly: RNGestureHandlerGesture = ([, , tap]) => tap;
