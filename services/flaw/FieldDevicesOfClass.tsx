import type { DeviceFieldValue } from '~/core/equipment/FieldDevicePicker';
import { usePickDevice } from '~/core/equipment/usePickDevice';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFieldValue } from '~/core/form/useFormValue';
import { Messager } from '~/core/kit/Messager';
import { PickerField } from '~/core/pick/PickerField';

import type { SafetyColumns } from './lines';

type Trees = SafetyColumns['trees'];

export const treeOf = (trees: Trees, classCode?: string) => (typeof trees === 'string' ? trees : classCode && trees[classCode]);

/** With their names, so that a device stays picked where the tree has not been opened down to it. */
function earlierOf({ id, name, className }: DeviceFieldValue) {
  const names = name?.split(',');
  const classNames = className?.split(',');
  return id.split(',').map((entityId, at) => ({ entityId, name: names?.[at], className: classNames?.[at] }));
}

/** A row to pick several devices in, in the tree of the flaw's class of devices. Their ids, names and classes are joined by commas. */
export function FieldDevicesOfClass({ trees, ...props }: OwnFieldProps & { trees: Trees }) {
  const treeviewName = treeOf(trees, useFieldValue<string | undefined>('assetTypeNode.value'));
  const pick = usePickDevice();
  return (
    <PickerField<DeviceFieldValue>
      {...props}
      placeHolder="选择设备"
      textOf={value => value?.name}
      onOpen={(value, onChange) => {
        if (!treeviewName) return void Messager.info('请先选择设备类别');
        void pick({
          treeviewName,
          multiple: true,
          pickable: ({ data }) => data?.className !== 'SBDGeographicalRegion',
          defaultPickedDeviceIds: value && earlierOf(value),
          onPicked: ({ nodes }) => {
            const joined = (key: 'entityId' | 'name' | 'className') => nodes.map(node => node[key]).join(',');
            if (nodes.length > 0) onChange({ id: joined('entityId'), name: joined('name'), className: joined('className') });
          },
        });
      }}
    />
  );
}
