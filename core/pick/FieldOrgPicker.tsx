/*
 * Draws a form row that opens the organisation picker and writes the picked nodes back as one form
 * value. On opening, `toPickedKeys` turns the held value into nodes to preselect; on answering,
 * `toValue` turns nodes into values, which multiple mode joins into one. Both directions read the
 * `kinds` table, so a change there affects both.
 */
import { PickerField, type PickerFieldProps } from './PickerField';
import { useOrganizationPicker, type PickableOrganization } from './treePickers';

const kinds = {
  USER: { letter: 'U', id: 'userNo', name: 'userName' },
  DEPT: { letter: 'D', id: 'deptNo', name: 'deptName' },
  ORG: { letter: 'O', id: 'orgNo', name: 'orgName' },
} as const;
type Kind = keyof typeof kinds;

/** A person, department or organisation as forms hold it; several share one value, their parts joined by commas. */
export interface OrganizationFieldValue {
  id: string;
  name: string;
  type?: Kind;
}

export interface FieldOrgPickerMultipleProps extends PickerFieldProps {
  /** What may be picked. */
  type?: Kind;
  multiple?: boolean;
}

function toValue(node: PickableOrganization): OrganizationFieldValue {
  // A node whose letter matches no kind counts as an ORG, so `orgNo` and `orgName` are read from
  // it.
  const type = (Object.keys(kinds) as Kind[]).find(kind => kinds[kind].letter === node.type) ?? 'ORG';
  const { id, name } = kinds[type];
  return { id: node[id] ?? '', name: node[name] ?? '', type };
}

function toPickedKeys({ id, type }: OrganizationFieldValue, multiple: boolean): PickableOrganization[] | undefined {
  const kind = type && kinds[type];
  const ids = multiple ? id.split(',').filter(Boolean) : [id];
  // Without a type nothing is preselected; in multiple mode a DEPT value with '3,,5' gives two D
  // nodes with `deptNo` '3' and '5'.
  return kind && ids.map(one => ({ type: kind.letter, [kind.id]: one }));
}

/** A row to pick people, departments or organisations in. */
export function FieldOrgPickerMultiple({ type, multiple = false, ...props }: FieldOrgPickerMultipleProps) {
  const pick = useOrganizationPicker();
  return (
    <PickerField<OrganizationFieldValue>
      {...props}
      textOf={value => value?.name}
      onOpen={(value, onChange) =>
        void pick({
          multiple,
          pickable: type && kinds[type].letter,
          defaultPickedKeys: value && toPickedKeys({ ...value, type: value.type ?? type }, multiple),
          onPicked: ({ nodes }) => {
            const [first, ...more] = nodes.map(toValue);
            // An answer without nodes leaves the held value as it was.
            if (!first) return;
            const all = [first, ...more];
            // A joined value carries no `type`, so the next opening takes the kind from the `type`
            // prop.
            onChange(multiple ? { id: all.map(({ id }) => id).join(','), name: all.map(({ name }) => name).join(',') } : first);
          },
        })
      }
    />
  );
}

/** The same for one of them. */
export const FieldOrgPicker = (props: Omit<FieldOrgPickerMultipleProps, 'multiple'>) => <FieldOrgPickerMultiple {...props} />;
