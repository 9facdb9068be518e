import { clamp } from 'es-toolkit';
import { View, type ViewProps } from 'react-native';
import { Circle, Svg } from 'react-native-svg';

import { readFigure } from '~/core/figure/readFigure';
import { DefaultLightColors } from '~/core/ui/colors';

export interface ProgressRingProps extends ViewProps {
  /** From 0 to 1, also as a text. What is no figure leaves the ring empty. */
  fill: unknown;
  /** The outer diameter. */
  size: number;
  thickness?: number;
  /** In which it fills, from the top. */
  direction?: 'clockwise' | 'counter-clockwise';
  color?: string;
  unfilledColor?: string;
}

/** A ring that is filled to a share; its children stand in the centre. */
export function ProgressRing(props: ProgressRingProps) {
  const { fill, size, thickness = 7, direction = 'clockwise', style, children, ...rest } = props;
  const { color = DefaultLightColors.brand, unfilledColor = '#E6E6E6', ...view } = rest;
  const share = clamp(readFigure(fill) ?? 0, 0, 1);
  const ring = { cx: size / 2, cy: size / 2, r: (size - thickness) / 2, fill: 'none', strokeWidth: thickness };
  const length = 2 * Math.PI * ring.r;
  // A circle's stroke starts at its right and runs clockwise.
  const transform = `matrix(0 -1 ${direction === 'clockwise' ? 1 : -1} 0 ${direction === 'clockwise' ? 0 : size} ${size})`;
  return (
    <View
      role="progressbar"
      aria-valuenow={Math.round(share * 100)}
      {...view}
      style={[{ width: size, height: size, alignItems: 'center', justifyContent: 'center' }, style]}
    >
      <Svg width={size} height={size} style={{ position: 'absolute' }}>
        <Circle {...ring} stroke={unfilledColor} />
        {share > 0 && <Circle {...ring} stroke={color} strokeDasharray={[length * share, length]} transform={transform} />}
      </Svg>
      {children}
    </View>
  );
}
