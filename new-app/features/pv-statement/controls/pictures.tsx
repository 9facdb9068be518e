import { useId } from 'react';
import { Circle, Defs, Ellipse, Path, RadialGradient, Rect, Stop, Svg } from 'react-native-svg';

import { light } from '~/core/ui/colors';

const BRAND = light.blue.DEFAULT;

export const SvgSort = () => (
  <Svg width={12} height={12} viewBox="0 0 12 12">
    <Path d="M6 1l3.5 4h-7Z" fill={light.gray[6]} />
    <Path d="M6 11l3.5-4h-7Z" fill={light.gray[8]} />
  </Svg>
);

export const SvgPickerArrow = () => (
  <Svg width={16} height={16} viewBox="0 0 16 16" style={{ flexShrink: 0 }}>
    <Path d="M8 11.5 12.5 6h-9Z" fill={light.gray[8]} />
  </Svg>
);

const SLOPE = 'M0 0C9 0 12.5 5 14.5 12l9 30C25.5 49 29 54 38 54';

export const SvgTabCornerRight = () => (
  <Svg width={38} height={54} viewBox="0 0 38 54">
    {/* Wide, faint strokes add up to a soft shadow, at less cost than a filter. */}
    {[3, 6, 9, 12, 15].map(width => (
      <Path key={width} d={SLOPE} fill="none" stroke={BRAND} strokeOpacity={0.015} strokeWidth={width} />
    ))}
    <Path d={`${SLOPE}H0Z`} fill="white" />
  </Svg>
);

export function SvgShadow2() {
  const id = useId();
  return (
    <Svg width={120} height={46} viewBox="0 0 120 46">
      <Defs>
        <RadialGradient id={id}>
          <Stop offset={0} stopColor={BRAND} stopOpacity={0.15} />
          <Stop offset={1} stopColor={BRAND} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Ellipse cx={60} cy={23} rx={60} ry={20} fill={`url(#${id})`} />
    </Svg>
  );
}

export const SvgPVSection = () => (
  <Svg width={20} height={20} viewBox="0 0 20 20">
    <Circle cx={14.5} cy={5} r={4} fill={light.orange[5]} />
    <Path d="M4 7h12l3 9H1Z" fill={BRAND} />
    <Path d="M2.5 11.5h15M8 7l-1 9M12 7l1 9" stroke="white" strokeWidth={0.8} />
    <Rect x={6} y={17.5} width={8} height={1.5} rx={0.75} fill={light.blue[4]} />
  </Svg>
);

export const SvgAccount = () => (
  <Svg width={20} height={20} viewBox="0 0 20 20">
    <Rect x={1} y={3} width={18} height={14} rx={3} fill={BRAND} />
    <Circle cx={6.5} cy={8.2} r={1.8} fill="white" />
    <Path d="M3.5 13.5a3 2.7 0 0 1 6 0Z" fill="white" />
    <Path d="M12 8h4M12 12h4" stroke="white" strokeWidth={1.4} strokeLinecap="round" />
  </Svg>
);
