import { PickerField, type PickerFieldProps } from '~/core/pick/PickerField';

import type { DeviceFieldValue } from './FieldDevicePicker';
import { usePickDevice, type PickDeviceOptions } from './usePickDevice';

/** With their names, so that a device stays picked where the tree has not been opened down to it. */
function earlierOf({ id, name, className }: DeviceFieldValue) {
  const names = name?.split(',');
  const classNames = className?.split(',');
  return String(id)
    .split(',')
    .map((entityId, at) => ({ entityId, name: names?.[at], className: classNames?.[at] }));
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
        const joined = (key: 'entityId' | 'name' | 'className') => nodes.map(node => node[key]).join(',');
        if (nodes.length > 0) onChange({ id: joined('entityId'), name: joined('name'), className: joined('className') });
      },
    });
  }
  return <PickerField<DeviceFieldValue> {...props} placeHolder="选择设备" textOf={value => value?.name} onOpen={tree ? open : onNoTree} />;
}
