import type { ComponentType } from 'react';

import { useUnnormalizeParams } from '~/core/navigation/params';
import { carryStatics } from '~/core/tools/carryStatics';

/** The screen, with the route's texts as its properties; those given directly win. For more than texts: `withHandedParams`. */
export function mapNavigation<Props extends { [Key in keyof Props]: string | undefined }, Statics extends object>(
  Component: ComponentType<Props> & Statics,
) {
  const Screen: ComponentType<Props> = Component;
  function WithRouteParams(props: Partial<Props>) {
    return <Screen {...(useUnnormalizeParams() as Props)} {...props} />;
  }
  return carryStatics(WithRouteParams, Component);
}
