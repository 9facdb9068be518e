import { PickerField, type PickerFieldProps } from '~/core/pick/PickerField';
import { splitNames } from '~/core/pick/splitNames';

import type { DeviceFieldValue } from './FieldDevicePicker';
import { usePickDevice, type PickDeviceOptions, type PickedDevice } from './usePickDevice';

const idsOf = ({ id }: DeviceFieldValue) => String(id).split(',');

/** With their names, so that a device stays picked where the tree has not been opened down to it. */
function earlierOf(value: DeviceFieldValue) {
  const ids = idsOf(value);
  const names = splitNames(value.name, ids.length);
  const classNames = value.className?.split(',');
  return ids.map((entityId, at) => ({ entityId, name: names[at] || entityId, className: classNames?.[at] }));
}

/**
 * Where a name holds a comma itself, nobody can tell which piece is whose. So while no device is taken away, the names that were there
 * keep the text that they had.
 */
function namesOf(nodes: readonly PickedDevice[], held?: DeviceFieldValue) {
  const names = nodes.map(({ name }) => name);
  const ids = held ? idsOf(held) : [];
  const isUnclear = held?.name && held.name.split(',').length > ids.length;
  const keepsAll = isUnclear && ids.every((id, at) => id === String(nodes[at]?.entityId));
  return (keepsAll ? [held.name, ...names.slice(ids.length)] : names).join(',');
}

interface FieldDevicesPickerProps extends PickerFieldProps {
  /** Where they are picked; nothing while the row that decides this is empty. */
  tree: PickDeviceOptions | undefined;
  /** Answers a press meanwhile. */
  onNoTree: () => void;
}

/** A row to pick several devices in, as one value: their ids, names and classes are joined by commas. */
export function FieldDevicesPicker({ tree, onNoTree, ...props }: FieldDevicesPickerProps) {
  const pick = usePickDevice();
  function open(value: DeviceFieldValue | undefined, onChange: (value: DeviceFieldValue) => void) {
    void pick({
      ...tree,
      multiple: true,
      defaultPickedDeviceIds: value && earlierOf(value),
      onPicked: ({ nodes }) => {
        const joined = (key: 'entityId' | 'className') => nodes.map(node => node[key]).join(',');
        if (nodes.length > 0) onChange({ id: joined('entityId'), name: namesOf(nodes, value), className: joined('className') });
      },
    });
  }
  return <PickerField<DeviceFieldValue> {...props} placeHolder="选择设备" textOf={value => value?.name} onOpen={tree ? open : onNoTree} />;
}
