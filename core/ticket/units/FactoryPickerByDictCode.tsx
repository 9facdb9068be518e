import { useAppDispatch } from '~/core/store/hooks';

import { asField, UnitPicker, type UnitPickerProps } from './UnitPicker';
import { fetchOwnUnits, useSafeProductionFactory } from './units';

/** Picks one of the units that the user may act for. */
export function FactoryPickerByDictCode({ showAll, ...props }: UnitPickerProps) {
  const [units, isLoading] = useSafeProductionFactory(showAll);
  const dispatch = useAppDispatch();
  return <UnitPicker {...props} units={units} isLoading={isLoading} load={() => dispatch(fetchOwnUnits(showAll))} />;
}

export const FieldFactoryPicker = asField(FactoryPickerByDictCode);
