import { getPrettyErrorMessage } from '~/core/errors/errorWording';
import { Messager } from '~/core/kit/Messager';

import { asField, UnitPicker, type UnitPickerProps } from './UnitPicker';
import { useOrgList } from './units';

/** Picks one of the units of the standard service. */
export function OrgListFactoryPicker({ showAll, ...props }: UnitPickerProps) {
  const [units, { error, isValidating, mutate }] = useOrgList(showAll);
  const isLoading = isValidating && units.length === 0;
  const loadAgain = () => {
    if (isLoading) return;
    if (error) Messager.error(getPrettyErrorMessage(error));
    else Messager.info('没有可选的单位');
    void mutate();
  };
  return <UnitPicker {...props} units={units} isLoading={isLoading} onEmpty={loadAgain} />;
}

export const FieldFactoryPicker = asField(OrgListFactoryPicker);
