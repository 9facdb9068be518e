/*
 * Paints soft elliptical patches of colour behind a card's children. Each variant names a picture
 * with its own coordinate size, which an SVG stretches over whatever space the card has. The
 * picture comes before the children, so that they are drawn on top of it.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useId } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { Defs, Ellipse, RadialGradient, Stop, Svg } from 'react-native-svg';

import { cn } from './cn';

/** Soft patches of colour on white: [colour, x, y, horizontal radius, vertical radius] in the picture's own size. */
const accent = (first: string, second: string) => ({
  width: 702,
  height: 216,
  patches: [
    [first, 90, 20, 330, 190],
    [second, 600, 200, 340, 180],
    [first, 520, 0, 220, 110],
  ] as const,
});

const pictures = {
  default: accent('#027BDE', '#27B6A8'),
  danger: accent('#DE3202', '#E55A2B'),
  secondary: {
    width: 638,
    height: 200,
    patches: [
      ['#027BDE', 560, 30, 300, 170],
      ['#27B6A8', 60, 190, 280, 150],
    ] as const,
  },
};

/**
 * Taken from the keys of `pictures`, so a new entry there becomes a variant at once; it gets the
 * frame with the white gradient, as any variant but `secondary` does.
 */
export type DashboardCardVariant = keyof typeof pictures;

// Gradients look like blurred shapes and cost a cheap phone much less than a filter.
function Picture({ variant }: { variant: DashboardCardVariant }) {
  // Patches find their gradients by id, and on the web ids count for the whole document. A prefix
  // for each card, followed by the patch's place, keeps two cards from using each other's colours.
  const id = useId();
  const { width, height, patches } = pictures[variant];
  // Width and height scale separately. On an area 351 wide and 216 high the first `default` patch
  // has its centre x halved from 90 to 45 and its radius from 330 to 165, while its vertical
  // numbers stay.
  return (
    <Svg
      width="100%"
      height="100%"
      viewBox={`0 0 ${width} ${height}`}
      preserveAspectRatio="none"
      style={[StyleSheet.absoluteFill, { backgroundColor: 'white' }]}
    >
      <Defs>
        {patches.map(([color], at) => (
          <RadialGradient key={at} id={`${id}${at}`}>
            <Stop offset={0} stopColor={color} stopOpacity={0.28} />
            <Stop offset={1} stopColor={color} stopOpacity={0} />
          </RadialGradient>
        ))}
      </Defs>
      {patches.map(([, cx, cy, rx, ry], at) => (
        <Ellipse key={at} cx={cx} cy={cy} rx={rx} ry={ry} fill={`url(#${id}${at})`} />
      ))}
    </Svg>
  );
}

export interface DashboardCardProps extends ViewProps {
  variant?: DashboardCardVariant;
}

/** A summary on a painted background; rounding and spacing are the caller's. */
export const DashboardCard = ({ variant = 'default', className, children, ...props }: DashboardCardProps) => (
  <View className={cn('overflow-hidden', className)} {...props}>
    {variant === 'secondary' ? (
      <View className="absolute inset-0 overflow-hidden rounded-lg border border-std-blue/5">
        <Picture variant={variant} />
      </View>
    ) : (
      <>
        <LinearGradient colors={['rgba(255, 255, 255, 0.9)', 'rgba(255, 255, 255, 0.1)']} style={StyleSheet.absoluteFill} />
        <View className="absolute inset-px overflow-hidden rounded-lg">
          <Picture variant={variant} />
        </View>
      </>
    )}
    {children}
  </View>
);
