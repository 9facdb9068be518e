import { asField, UnitPicker, type UnitPickerProps } from './UnitPicker';
import { fetchOrgList, useOrgList } from './units';

/** Picks one of the units of the standard service. */
export function OrgListFactoryPicker({ showAll, ...props }: UnitPickerProps) {
  const [units, { isValidating }] = useOrgList(showAll);
  return <UnitPicker {...props} units={units} isLoading={isValidating && units.length === 0} load={() => fetchOrgList(showAll)} />;
}

export const FieldFactoryPicker = asField(OrgListFactoryPicker);
