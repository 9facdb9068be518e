import { UnitPicker, type UnitPickerProps } from '~/core/energy/UnitPicker';

import type { Factory } from '../state/endpoints';
import { useFactories } from './useFactory';

export const FactoryPicker = (props: UnitPickerProps<Factory>) => <UnitPicker {...useFactories()} {...props} />;
