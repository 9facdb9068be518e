import type { ComponentType } from 'react';

import { Button } from '~/core/kit/Button';
import { Empty } from '~/core/kit/Empty';
import { carryStatics } from '~/core/tools/carryStatics';

import { goBack } from './navigation';
import { useHandedParams } from './params';

/** For a screen that was opened by its address, or reloaded, and can't do without what its opener handed over. */
export const ParamsGone = ({ title }: { title?: string }) => (
  <Empty title={title} text="页面已关闭，请返回后重新打开">
    <Button type="clear" size="small" title="返回" onPress={goBack} />
  </Empty>
);

/** A screen that needs a record, a form or a callback of its opener: it gets all its parameters as properties, or isn't drawn. */
export function withHandedParams<Params extends object, Statics extends object>(Component: ComponentType<Params> & Statics) {
  const Screen: ComponentType<Params> = Component;
  function WithHandedParams() {
    const params = useHandedParams<Params>();
    return params ? <Screen {...params} /> : <ParamsGone />;
  }
  return carryStatics(WithHandedParams, Component);
}
