/*
 * Draws form rows that open the organisation or device picker and hand the picked nodes to the
 * `write` function of `FieldEntityPicker`. `nameMap` links entity fields to form fields, and
 * `useHeldIds` follows it to find the ids to preselect. Values placed before `{...props}` are
 * defaults that a caller can override, while `onPick` comes after it and stays fixed.
 */
import { get } from 'react-hook-form';
import { toPath } from '~/core/form/values';
import { useFormInstance } from '~/core/form/Form';
import { FieldEntityPicker, type EntityFieldProps } from './FieldEntityPicker';
import { useDevicePicker, useOrganizationPicker, type PickDeviceOptions, type PickOrganizationOptions } from './treePickers';

/** Reads the ids that the form holds in the field that `nameMap` gives for `entityField`. */
function useHeldIds({ nameMap, multiple = false, multipleSeparator = ',' }: EntityFieldProps) {
  const form = useFormInstance();
  // The returned function reads the form's state when it is called, so an opening picker gets the
  // ids held at that moment.
  return (entityField: string) => {
    const name = nameMap[entityField];
    const held: unknown = name && get(form.getState().values, toPath(name));
    // A held 0 becomes '0' and still counts as an id, while null, undefined and other types end as
    // no ids.
    const ids = typeof held === 'string' || typeof held === 'number' ? String(held) : '';
    if (!ids) return undefined;
    // With `multiple` and the default separator, '3,5' gives '3' and '5'; without `multiple` the
    // text stays whole as one id.
    return multiple ? ids.split(multipleSeparator).filter(Boolean) : [ids];
  };
}

const organizationKeys = [['userNo', 'U'], ['deptNo', 'D'], ['orgNo', 'O']] as const;
const organizationNames = ['userName', 'deptName', 'orgName'];

export interface FieldOrganizationPickerProps
  extends EntityFieldProps,
    Pick<PickOrganizationOptions, 'title' | 'availableType' | 'pickable'> {}

/** A row to pick people, departments or organisations in, whose parts the form holds as fields of their own. */
export function FieldOrganizationPicker({ title, availableType, pickable, ...props }: FieldOrganizationPickerProps) {
  const { label = '组织', multiple = false, nameMap } = props;
  const pick = useOrganizationPicker();
  const heldIds = useHeldIds(props);
  // Only the first mapped key counts: with both `userNo` and `deptNo` in `nameMap`, users win, and
  // a held 12 is preselected as 'U_12'. With none mapped, both variables are undefined and nothing
  // is preselected.
  const [field, letter] = organizationKeys.find(([entityField]) => nameMap[entityField]) ?? [];
  return (
    <FieldEntityPicker
      mayNameEntityFields={organizationNames}
      {...props}
      onPick={write =>
        void pick({
          title: title ?? `选取${label}`,
          availableType,
          pickable,
          multiple,
          defaultPickedKeys: field && heldIds(field)?.map(id => `${letter}_${id}`),
          onPicked: ({ nodes }) => write(nodes),
        })
      }
    />
  );
}

FieldOrganizationPicker.User = (props: FieldOrganizationPickerProps) => (
  <FieldOrganizationPicker pickable="U" mayNameEntityFields={['userName']} {...props} />
);
FieldOrganizationPicker.Org = (props: FieldOrganizationPickerProps) => (
  <FieldOrganizationPicker availableType="O" pickable="O" mayNameEntityFields={['orgName']} {...props} />
);

export interface FieldDevicePickerProps extends EntityFieldProps, Pick<PickDeviceOptions, 'title' | 'treeviewName' | 'pickable'> {}

/** The same for devices. */
export function FieldDevicePicker({ title, treeviewName, pickable, ...props }: FieldDevicePickerProps) {
  const { label = '设备', multiple = false } = props;
  const pick = useDevicePicker();
  const heldIds = useHeldIds(props);
  return (
    <FieldEntityPicker
      mayNameEntityFields={['name']}
      {...props}
      onPick={write =>
        void pick({
          title: title ?? `选取${label}`,
          treeviewName,
          pickable,
          multiple,
          defaultPickedDeviceIds: heldIds('entityId'),
          onPicked: ({ nodes }) => write(nodes),
        })
      }
    />
  );
}
