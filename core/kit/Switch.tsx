import { Platform, Switch as PlatformSwitch, type SwitchProps } from 'react-native';

import { pressOf } from '~/core/device/secondTap';

import { useTheme } from './ThemeProvider';

// The browser's switch has a colour of its own for the knob while it is on.
const knob = Platform.OS === 'web' ? { activeThumbColor: 'white' } : { thumbColor: 'white' };

export function Switch({ style, onValueChange, ...props }: SwitchProps) {
  const theme = useTheme();
  const trackColor = { false: theme.fill_separator, true: theme.brand_primary };
  return (
    <PlatformSwitch
      {...knob}
      trackColor={trackColor}
      {...props}
      onValueChange={pressOf('switch', onValueChange)}
      style={[props.disabled && { opacity: 0.5 }, style]}
    />
  );
}
