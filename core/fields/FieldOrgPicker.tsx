import type { ReactNode } from 'react';

import { kindList, kindOf, kinds } from '~/core/people/kinds';
import type { OrganizationNode } from '~/core/people/organizationKey';
import { usePickOrganization, type OrganizationDescriptor, type PickOrganizationOptions } from '~/core/people/usePickOrganization';
import { PickerField, type PickerFieldProps } from '~/core/pick/PickerField';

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
  /** Draws the row's content around the box, which then shows no text. */
  children?: (renderPicker: () => ReactNode) => ReactNode;
}

function toValue(node: OrganizationNode): OrganizationFieldValue {
  const { no, name, fieldType } = kindOf(node.type) ?? kinds.org;
  const record = node as Record<string, unknown>;
  return { id: String(record[no] ?? ''), name: String(record[name] ?? ''), type: fieldType };
}

function toPicks({ id, name, type }: OrganizationFieldValue, multiple: boolean, separator: string): OrganizationDescriptor[] | undefined {
  const kind = kindList.find(({ fieldType }) => fieldType === type);
  const piecesOf = (text: unknown, between: string) => (multiple ? String(text ?? '').split(between) : [String(text ?? '')]);
  const ids = piecesOf(id, ',');
  const names = piecesOf(name, separator);
  return kind && ids.flatMap((no, at) => (no ? { type: kind.letter, [kind.no]: no, [kind.name]: names[at] || no } : []));
}

/** A row to pick people, departments or organisations in. */
export function FieldOrgPickerMultiple({ type, multiple = false, separator = ',', onOpening, ...props }: FieldOrgPickerMultipleProps) {
  const pick = usePickOrganization();
  return (
    <PickerField<OrganizationFieldValue>
      {...props}
      textOf={value => (props.children ? '' : value?.name)}
      onOpen={(value, onChange) =>
        void pick({
          ...onOpening?.(),
          multiple,
          pickable: kindList.find(({ fieldType }) => fieldType === type)?.letter,
          defaultPickedKeys: value && toPicks({ ...value, type: value.type ?? type }, multiple, separator),
          onPicked: ({ nodes }) => {
            const [first, ...more] = nodes.map(toValue);
            if (!first) return;
            const all = [first, ...more];
            onChange(multiple ? { id: all.map(({ id }) => id).join(','), name: all.map(({ name }) => name).join(separator) } : first);
          },
        })
      }
    />
  );
}

/** The same for one of them. */
export const FieldOrgPicker = (props: Omit<FieldOrgPickerMultipleProps, 'multiple'>) => <FieldOrgPickerMultiple {...props} />;
