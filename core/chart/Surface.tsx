import SvgChart, { SVGRenderer, type RNGestureHandlerGesture } from '@wuba/react-native-echarts/svgChart';
import { use as register } from 'echarts/core';
import { useRef } from 'react';

import { useChart, type Drawing } from './useChart';

register(SVGRenderer);

export interface SurfaceProps extends Drawing {
  gesture?: RNGestureHandlerGesture;
}

export default function Surface({ gesture, ...drawing }: SurfaceProps) {
  const element = useRef(null);
  useChart(element, drawing);
  return <SvgChart ref={element} useRNGH gesture={gesture} />;
}
