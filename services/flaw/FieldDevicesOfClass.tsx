import type { DeviceFieldValue } from '~/core/equipment/FieldDevicePicker';
import { usePickDevices } from '~/core/equipment/usePickDevices';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFieldValue } from '~/core/form/useFormValue';
import { Messager } from '~/core/kit/Messager';
import { PickerField } from '~/core/pick/PickerField';

import type { SafetyColumns } from './lines';

type Trees = SafetyColumns['trees'];

export const treeOf = (trees: Trees, classCode?: string) => (typeof trees === 'string' ? trees : classCode && trees[classCode]);

/** A row to pick several devices in, in the tree of the flaw's class of devices. Their ids, names and classes are joined by commas. */
export function FieldDevicesOfClass({ trees, ...props }: OwnFieldProps & { trees: Trees }) {
  const treeviewName = treeOf(trees, useFieldValue<string | undefined>('assetTypeNode.value'));
  const pick = usePickDevices();
  return (
    <PickerField<DeviceFieldValue>
      {...props}
      placeHolder="选择设备"
      textOf={value => value?.name}
      onOpen={(value, onChange) => {
        if (!treeviewName) return void Messager.info('请先选择设备类别');
        pick(value, onChange, { treeviewName, pickable: ({ data }) => data?.className !== 'SBDGeographicalRegion' });
      }}
    />
  );
}
