import { useEffect, type ReactNode } from 'react';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withRepeat, withTiming } from 'react-native-reanimated';
import { cn } from './cn';
import { Arc } from './icons';
import { SvgIcon, type IconProps } from './SvgIcon';

export interface SpinnerProps extends IconProps {
  /** "activity" is smaller and turns. */
  variant?: 'default' | 'activity';
}

export function Spinner({ variant = 'default', className, ...props }: SpinnerProps) {
  const drawing = <SvgIcon as={Arc} className={cn(variant === 'activity' && 'size-4', className)} {...props} />;
  return variant === 'activity' ? <Turning>{drawing}</Turning> : drawing;
}

function Turning({ children }: { children: ReactNode }) {
  const turn = useSharedValue(0);
  useEffect(() => {
    turn.value = withRepeat(withTiming(360, { duration: 1000, easing: Easing.linear }), -1);
  }, [turn]);
  const style = useAnimatedStyle(() => ({ transform: [{ rotate: `${turn.value}deg` }] }));
  return <Animated.View style={style}>{children}</Animated.View>;
}

export default Spinner;
