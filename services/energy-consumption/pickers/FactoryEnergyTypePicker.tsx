import { ListPicker, type ListPickerProps } from '~/core/pick/ListPicker';
import { useListChoice } from '~/core/pick/useListChoice';

import type { EnergyType, Factory } from '../state/endpoints';

/** One of a unit's energy types: its first, until another is picked. */
export const useEnergyType = (factory: Factory | undefined) =>
  useListChoice({ items: factory?.wghlxs.length ? factory.wghlxs : undefined }, { parent: factory?.id });

export const FactoryEnergyTypePicker = (props: ListPickerProps<EnergyType>) => <ListPicker placeHolder="请选择" {...props} />;
