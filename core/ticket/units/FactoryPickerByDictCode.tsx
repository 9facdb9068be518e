import { notifyError } from '~/core/kit/errorNotice';
import { loadCodes } from '~/core/pick/dictCodes';
import { useAppDispatch } from '~/core/store/hooks';

import { asField, UnitPicker, type UnitPickerProps } from './UnitPicker';
import { UNIT_CODES, useSafeProductionFactory } from './units';

/** Picks one of the units that the user may act for. */
export function FactoryPickerByDictCode({ showAll, ...props }: UnitPickerProps) {
  const [units, isLoading] = useSafeProductionFactory(showAll);
  const dispatch = useAppDispatch();
  const loadAgain = () => {
    if (!isLoading) dispatch(loadCodes(UNIT_CODES)).unwrap().catch(notifyError);
  };
  return <UnitPicker {...props} units={units} isLoading={isLoading} onEmpty={loadAgain} />;
}

export const FieldFactoryPicker = asField(FactoryPickerByDictCode);
