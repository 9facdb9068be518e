import { useMemo } from 'react';
import { View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import { pieOption } from '~/core/chart/pieOption';
import { chart } from '~/core/kit/colors';

export interface Charge {
  name: string;
  bill: number;
}

interface Props {
  /** Held while they stay the same. A credit draws no slice. */
  charges: readonly Charge[];
  total: number;
  size: number;
  hole?: string;
}

/** The parts of a bill, or a grey disc where they have no total. */
export function ChargePie({ charges, total, size, hole = '0%' }: Props) {
  const option = useMemo(() => {
    const slices = charges.map(({ name, bill }) => ({ name, value: Math.max(bill, 0) }));
    return pieOption({ slices, colors: chart, still: { radius: [hole, '100%'] } });
  }, [charges, hole]);
  const box = { width: size, height: size };
  if (!total || !charges.some(({ bill }) => bill > 0))
    return <View style={[box, { borderRadius: size / 2, backgroundColor: '#E6E6E6' }]} />;
  // A tap is meant for the tile around it.
  return <ECharts option={option} style={[box, { pointerEvents: 'none' }]} />;
}
