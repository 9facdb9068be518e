import { use as register } from 'echarts/core';
import { install } from 'echarts/lib/renderer/installSVGRenderer.js';
import { useEffect, useRef } from 'react';

import type { SurfaceProps } from './Surface';
import { useChart } from './useChart';

register(install);

/** Up and down scrolls the page, everything else is the chart's; so the browser needs none of the phone's gestures. */
export default function Surface({ gesture: _gesture, ...drawing }: SurfaceProps) {
  const element = useRef<HTMLDivElement>(null);
  useChart(element, drawing);
  // Two fingers on two shapes would report each move twice, and the renderer takes the second report for a step back.
  useEffect(() => element.current?.querySelector('svg')?.style.setProperty('pointer-events', 'none'), []);
  return <div ref={element} style={{ position: 'absolute', inset: 0, touchAction: 'pan-y' }} />;
}
