import { UnitPicker, type UnitPickerProps } from '~/core/energy/UnitPicker';

import type { Factory } from '../state/endpoints';
import { useFactory } from './useFactory';

/** Shows and sets the unit of the whole area. */
export function FactoryPicker(props: Omit<UnitPickerProps<Factory>, 'value' | 'onValueChange'>) {
  const [factory, choose, factories] = useFactory();
  return <UnitPicker {...factories} value={factory} onValueChange={choose} numberOfLines={1} {...props} />;
}
