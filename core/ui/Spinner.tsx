import { useEffect, useState, type ReactNode } from 'react';
import { Animated, Easing, Platform } from 'react-native';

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
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const turning = Animated.loop(
      Animated.timing(turn, {
        toValue: 1,
        duration: 1000,
        easing: Easing.linear,
        useNativeDriver: Platform.OS !== 'web',
      }),
    );
    turning.start();
    return () => turning.stop();
  }, [turn]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return <Animated.View style={{ transform: [{ rotate }] }}>{children}</Animated.View>;
}

export default Spinner;
