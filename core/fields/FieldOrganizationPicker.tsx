import { usePickDevice, type EarlierDevice, type PickDeviceOptions } from '~/core/equipment/usePickDevice';
import { useFormInstance } from '~/core/form/Form';
import { valueAt } from '~/core/form/valueAt';
import { kindList } from '~/core/people/kinds';
import { usePickOrganization, type PickOrganizationOptions } from '~/core/people/usePickOrganization';
import { FieldEntityPicker, type EntityFieldProps } from '~/core/pick/FieldEntityPicker';
import { splitNames } from '~/core/pick/splitNames';

type Held = Record<string, string | undefined>;

/** Reads the records whose parts the form holds; `idField` is the record's field without which there is none. */
function useHeldRecords({ nameMap, multiple = false, multipleSeparator = ',' }: EntityFieldProps) {
  const form = useFormInstance();
  const valueOf = (name: string | null | undefined) => {
    const value: unknown = name && valueAt(form, name);
    return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
  };
  return (idField: string): Held[] | undefined => {
    const ids = multiple ? valueOf(nameMap[idField]).split(multipleSeparator) : [valueOf(nameMap[idField])];
    const held = Object.entries(nameMap).map(([field, name]) => ({
      field,
      pieces: splitNames(valueOf(name), ids.length, multipleSeparator),
    }));
    const recordAt = (at: number): Held => Object.fromEntries(held.map(({ field, pieces }) => [field, pieces[at]]));
    const records = ids.flatMap((id, at) => (id ? [recordAt(at)] : []));
    return records.length ? records : undefined;
  };
}

/** The likeliest first. */
const nameFields = kindList.map(({ name }) => name).reverse();

export interface FieldOrganizationPickerProps
  extends EntityFieldProps, Pick<PickOrganizationOptions, 'title' | 'availableType' | 'pickable'> {}

/** A row to pick people, departments or organisations in, whose parts the form holds as fields of their own. */
export function FieldOrganizationPicker({ title, availableType, pickable, ...props }: FieldOrganizationPickerProps) {
  const { label = '组织', multiple = false, nameMap } = props;
  const pick = usePickOrganization();
  const heldRecords = useHeldRecords(props);
  const kind = kindList.findLast(({ no }) => nameMap[no]);
  return (
    <FieldEntityPicker
      mayNameEntityFields={nameFields}
      {...props}
      onPick={write =>
        void pick({
          title: title ?? `选取${label}`,
          availableType,
          pickable,
          multiple,
          defaultPickedKeys:
            kind && heldRecords(kind.no)?.map(held => ({ ...held, type: kind.letter, [kind.name]: held[kind.name] || held[kind.no] })),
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
  const pick = usePickDevice();
  const heldRecords = useHeldRecords(props);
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
          defaultPickedDeviceIds: heldRecords('entityId') as EarlierDevice[] | undefined,
          onPicked: ({ nodes }) => write(nodes),
        })
      }
    />
  );
}
