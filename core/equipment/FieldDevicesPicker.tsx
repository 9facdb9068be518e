import { PickerField, type PickerFieldProps } from '~/core/pick/PickerField';
import { joinNames, splitNames } from '~/core/pick/splitNames';
import { useAppStore } from '~/core/store/hooks';

import { DeviceSelector } from './deviceHierarchy';
import type { DeviceFieldValue } from './FieldDevicePicker';
import { usePickDevice, type PickDeviceOptions } from './usePickDevice';

/** With their names, so that a device stays picked where the tree has not been opened down to it. */
function earlierOf(value: DeviceFieldValue) {
  const ids = String(value.id).split(',');
  const names = splitNames(value.name, ids.length);
  const classNames = value.className?.split(',');
  return ids.map((entityId, at) => ({ entityId, name: names[at] || entityId, className: classNames?.[at] }));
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
  const { getState } = useAppStore();
  /** Only a device that the tree has reached can be taken away. */
  const nameOf = (id: string) => {
    const treeview = DeviceSelector.treeview(getState(), tree?.treeviewName);
    return treeview?.nodes[treeview.entity2Node[id] ?? '']?.name;
  };
  function open(value: DeviceFieldValue | undefined, onChange: (value: DeviceFieldValue) => void) {
    void pick({
      ...tree,
      multiple: true,
      defaultPickedDeviceIds: value && earlierOf(value),
      onPicked: ({ nodes }) => {
        const picked = nodes.map(({ entityId, name }) => ({ id: entityId, name }));
        const joined = (key: 'entityId' | 'className') => nodes.map(node => node[key]).join(',');
        if (nodes.length > 0)
          onChange({ id: joined('entityId'), name: joinNames(picked, value, { nameOf }), className: joined('className') });
      },
    });
  }
  return <PickerField<DeviceFieldValue> {...props} placeHolder="选择设备" textOf={value => value?.name} onOpen={tree ? open : onNoTree} />;
}
