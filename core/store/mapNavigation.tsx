import type { ComponentType } from 'react';

import { useUnnormalizeParams } from '~/core/navigation/params';

import { carryStatics } from './carryStatics';

/** The screen, with the route's parameters as its properties; those given directly win. */
export function mapNavigation<Props extends object, Statics extends object>(Component: ComponentType<Props> & Statics) {
  const Screen: ComponentType<Props> = Component;
  function WithRouteParams(props: Partial<Props>) {
    return <Screen {...useUnnormalizeParams<Props>()} {...props} />;
  }
  return carryStatics(WithRouteParams, Component);
}
