import { FieldDevicesPicker } from '~/core/equipment/FieldDevicesPicker';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFieldValue } from '~/core/form/useFormValue';
import { Messager } from '~/core/kit/Messager';

import type { SafetyColumns } from './lines';

type Trees = SafetyColumns['trees'];

export const treeOf = (trees: Trees, classCode?: string) => (typeof trees === 'string' ? trees : classCode && trees[classCode]);

/** A row to pick several devices in, in the tree of the flaw's class of devices. */
export function FieldDevicesOfClass({ trees, ...props }: OwnFieldProps & { trees: Trees }) {
  const treeviewName = treeOf(trees, useFieldValue<string | undefined>('assetTypeNode.value'));
  return (
    <FieldDevicesPicker
      {...props}
      tree={treeviewName ? { treeviewName, pickable: ({ data }) => data?.className !== 'SBDGeographicalRegion' } : undefined}
      onNoTree={() => Messager.info('请先选择设备类别')}
    />
  );
}
