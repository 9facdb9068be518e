import { use, type ComponentType } from 'react';
import type { Svg, SvgProps } from 'react-native-svg';

import { cn } from './cn';
import { TextClassContext } from './Text';

export type IconProps = SvgProps & { className?: string; ref?: React.Ref<Svg> };
export type IconComponent = ComponentType<IconProps>;

/** An icon in the colour of the text around it, 6 units large unless its classes say otherwise. */
export function SvgIcon({ as: Icon, className, ...props }: IconProps & { as: IconComponent }) {
  return <Icon className={cn('size-6 text-foreground', use(TextClassContext), className)} {...props} />;
}

export default SvgIcon;
