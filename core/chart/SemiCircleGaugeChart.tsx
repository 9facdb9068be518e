import { useEffect, useId, useState } from 'react';
import { Animated, View, type ViewProps } from 'react-native';
import { Circle, Defs, Path, RadialGradient, Stop, Svg, type PathProps } from 'react-native-svg';

import { cn } from '~/core/ui/cn';
import { DefaultLightColors } from '~/core/ui/colors';

export interface SemiCircleGaugeChartProps extends ViewProps {
  percentage: number;
  color?: string;
  /** The white disc behind the children. */
  showBackground?: boolean;
}

// In a drawing 230 wide, from the lower left over the top to the lower right.
const RADIUS = 105;
const LENGTH = 2 * Math.PI * RADIUS * 0.75;
const corner = RADIUS * Math.SQRT1_2;
const track = `M ${115 - corner} ${115 + corner} A ${RADIUS} ${RADIUS} 0 1 1 ${115 + corner} ${115 + corner}`;

// The browser's drawing does not know the property that animation adds for the phone.
const Arc = Animated.createAnimatedComponent(({ collapsable: _collapsable, ...props }: PathProps & { collapsable?: boolean }) => (
  <Path {...props} />
));
const arc = { d: track, fill: 'none', strokeWidth: 20, strokeLinecap: 'round' } as const;

/** An arc, open at the bottom, that fills to a percentage; its children stand in the middle. */
export function SemiCircleGaugeChart(props: SemiCircleGaugeChartProps) {
  const { percentage, color = DefaultLightColors.brand, showBackground = true, className, children, ...view } = props;
  const shadow = useId();
  const [shown] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(shown, { toValue: percentage, duration: 800, useNativeDriver: false }).start();
  }, [shown, percentage]);
  const offset = shown.interpolate({ inputRange: [0, 100], outputRange: [LENGTH, 0] });
  return (
    <View className={cn('aspect-square items-center justify-center', className)} {...view}>
      <Svg viewBox="0 0 230 230" width="100%" height="100%" style={{ position: 'absolute' }}>
        {showBackground && (
          <>
            <Defs>
              <RadialGradient id={shadow}>
                <Stop offset={0.8} stopOpacity={0.08} />
                <Stop offset={1} stopOpacity={0} />
              </RadialGradient>
            </Defs>
            <Circle cx={115} cy={115} r={84} fill={`url(#${shadow})`} />
            <Circle cx={115} cy={115} r={75} fill="white" />
          </>
        )}
        <Path {...arc} stroke="#F5F5F5" />
        <Arc {...arc} stroke={color} strokeDasharray={[LENGTH, LENGTH]} strokeDashoffset={offset} />
      </Svg>
      {children}
    </View>
  );
}
