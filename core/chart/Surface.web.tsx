import { use as register } from 'echarts/core';
import { install } from 'echarts/lib/renderer/installSVGRenderer.js';
import { useRef } from 'react';

import type { SurfaceProps } from './Surface';
import { useChart } from './useChart';

register(install);

/** Up and down scrolls the page, everything else is the chart's; so the browser needs none of the phone's gestures. */
export default function Surface({ gesture: _gesture, ...drawing }: SurfaceProps) {
  const element = useRef<HTMLDivElement>(null);
  useChart(element, drawing);
  return <div ref={element} style={{ position: 'absolute', inset: 0, touchAction: 'pan-y' }} />;
}
