import { cn } from '~/core/ui/cn';

import { ECharts, type EChartsProps } from './ECharts';

export interface AppEChartsProps extends EChartsProps {
  /** Without effect: every new option replaces the whole chart, and all are drawn as SVG. */
  notMerge?: boolean;
  renderer?: string;
}

/** A chart that fills its container. */
export const AppECharts = ({ notMerge: _notMerge, renderer: _renderer, className, ...props }: AppEChartsProps) => (
  <ECharts className={cn('flex-1', className)} {...props} />
);
