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

/** Lets the user pick several devices as one value of a form: their ids, names and classes are joined by commas. */
export function usePickDevices() {
  const pick = usePickDevice();
  return (value: DeviceFieldValue | undefined, onChange: (value: DeviceFieldValue) => void, options: PickDeviceOptions) =>
    void pick({
      ...options,
      multiple: true,
      defaultPickedDeviceIds: value && earlierOf(value),
      onPicked: ({ nodes }) => {
        const joined = (key: 'entityId' | 'name' | 'className') => nodes.map(node => node[key]).join(',');
        if (nodes.length > 0) onChange({ id: joined('entityId'), name: joined('name'), className: joined('className') });
      },
    });
}
