import { Picker, type PickerProps } from '~/core/form/Picker';

import type { SellingNode } from '../state/orgTree';
import { useOrgSelect } from './useOrgSelect';

interface CompanyPickerProps extends Omit<PickerProps, 'value' | 'onPress'> {
  value?: SellingNode;
  onValueChange: (company: SellingNode) => void;
}

/** The box that picks a company from the selling tree. */
export function CompanyPicker({ value, onValueChange, ...box }: CompanyPickerProps) {
  const selectOrg = useOrgSelect();
  const onSelected = ([company]: SellingNode[]) => company && onValueChange(company);
  return (
    <Picker {...box} value={value?.name} onPress={() => selectOrg({ selectableType: 'company', defaultSelectedNode: value, onSelected })} />
  );
}
