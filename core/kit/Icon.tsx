import type { ColorValue } from 'react-native';

import type { IconSet, IconSetProps } from './icons/createIconSet';
import { LegacyIonicons } from './icons/LegacyIonicons';
import type { ThemeRecord } from './theme';
import { useTheme } from './ThemeProvider';

export type BrandColor = 'primary' | 'warning' | 'error' | 'success' | (ColorValue & {});

/** What a control needs to draw an icon of its caller's choice. */
export interface IconDescriptor extends Omit<IconSetProps, 'size' | 'color'> {
  /** An icon set, or the key that one is registered under. */
  type: IconSet | string;
  size?: 'xs' | 'sm' | 'md' | 'lg' | 'xl' | number;
  color?: BrandColor;
}

const registered: Record<string, IconSet | undefined> = {};

const brandKeys: Readonly<Record<string, 'brand_primary' | 'brand_warning' | 'brand_error' | 'brand_success'>> = {
  primary: 'brand_primary',
  warning: 'brand_warning',
  error: 'brand_error',
  success: 'brand_success',
};

/** The theme's colour for a brand name; any other colour as it is. */
export function useBrandColor<C extends BrandColor | undefined>(color: C): C | string {
  const theme = useTheme();
  const key = typeof color === 'string' ? brandKeys[color] : undefined;
  return key ? theme[key] : color;
}

export function Icon({ type, name, size = 'md', color, ...props }: IconDescriptor) {
  const theme = useTheme();
  const drawn = useBrandColor(color ?? theme.color_icon_base);
  const Set = typeof type === 'string' ? registered[type] : type;
  return Set ? <Set {...props} name={name} color={drawn} size={typeof size === 'string' ? theme[`icon_size_${size}`] : size} /> : null;
}

export interface ArrowProps extends Omit<IconDescriptor, 'type' | 'name'> {
  direction: 'back' | 'forward' | 'up' | 'down';
}

function Arrow({ direction, ...props }: ArrowProps) {
  return <Icon {...props} type={LegacyIonicons} name={`ios-arrow-${direction}`} />;
}

Icon.Arrow = Arrow;
Icon.register = (key: string, set: IconSet) => {
  registered[key] = set;
};

type StockIcon = { [Key in keyof ThemeRecord]: ThemeRecord[Key] extends IconDescriptor ? Key : never }[keyof ThemeRecord];

export interface ThemedIconProps extends Partial<Omit<IconDescriptor, 'name'>> {
  name: StockIcon;
}

/** A stock icon of the theme; what the theme says of it wins over the caller. */
export function ThemedIcon({ name, ...props }: ThemedIconProps) {
  return <Icon {...props} {...useTheme()[name]} />;
}
