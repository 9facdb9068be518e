import { kindList, kindOf, kinds } from '~/core/people/kinds';
import { identityOf, type OrganizationNode } from '~/core/people/organizationKey';
import { usePickOrganization, type OrganizationDescriptor, type PickOrganizationOptions } from '~/core/people/usePickOrganization';
import { PickerField, type PickerFieldProps } from '~/core/pick/PickerField';
import { joinNames, splitNames } from '~/core/pick/splitNames';

type FieldType = (typeof kindList)[number]['fieldType'];

/** A person, department or organisation as forms hold it; several share one value, their parts joined by commas. */
export interface OrganizationFieldValue {
  id: string;
  name: string;
  type?: FieldType;
}

export interface FieldOrgPickerMultipleProps extends PickerFieldProps {
  /** What may be picked. */
  type?: FieldType;
  multiple?: boolean;
  /** Between the names of several; a comma unless given. */
  separator?: string;
  /** Called as the picker opens; it gives what the tree shall show. */
  onOpening?: () => Pick<PickOrganizationOptions, 'transform' | 'availableType'>;
}

const toValue = (node: OrganizationNode): OrganizationFieldValue => ({
  ...identityOf(node),
  type: (kindOf(node.type) ?? kinds.org).fieldType,
});

function toPicks({ id, name, type }: OrganizationFieldValue, multiple: boolean, separator: string): OrganizationDescriptor[] | undefined {
  const kind = kindList.find(({ fieldType }) => fieldType === type);
  const ids = multiple ? String(id ?? '').split(',') : [String(id ?? '')];
  const names = splitNames(name, ids.length, separator);
  return kind && ids.flatMap((no, at) => (no ? { type: kind.letter, [kind.no]: no, [kind.name]: names[at] || no } : []));
}

/** A row to pick people, departments or organisations in. */
export function FieldOrgPickerMultiple({ type, multiple = false, separator = ',', onOpening, ...props }: FieldOrgPickerMultipleProps) {
  const pick = usePickOrganization();
  const open = (value: OrganizationFieldValue | undefined, onChange: (value: OrganizationFieldValue) => void) =>
    void pick({
      ...onOpening?.(),
      multiple,
      pickable: kindList.find(({ fieldType }) => fieldType === type)?.letter,
      defaultPickedKeys: value && toPicks({ ...value, type: value.type ?? type }, multiple, separator),
      onPicked: ({ nodes }) => {
        const [first, ...more] = nodes.map(toValue);
        if (!first) return;
        const all = [first, ...more];
        onChange(multiple ? { id: all.map(({ id }) => id).join(','), name: joinNames(all, value, { separator }) } : first);
      },
    });
  return <PickerField<OrganizationFieldValue> {...props} textOf={value => value?.name} onOpen={open} />;
}

/** The same for one of them. */
export const FieldOrgPicker = (props: Omit<FieldOrgPickerMultipleProps, 'multiple'>) => <FieldOrgPickerMultiple {...props} />;
