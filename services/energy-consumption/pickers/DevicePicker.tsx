import { useState } from 'react';

import { ModelTreePicker, type AnalysisObject, type ModelTreePickerProps } from '~/core/energy/ModelTreePicker';

import { useFactory } from './useFactory';

/**
 * What one screen analyses, how to choose another, and the lists to wait for. It starts as the active unit, once there is one,
 * and does not follow a later change of that. A picked device needs no units.
 */
export function useDevice() {
  const [device, setDevice] = useState<AnalysisObject>();
  const [unit, , units] = useFactory();
  if (!device && unit) setDevice({ id: unit.id, name: unit.name, className: 'EnterpriseUnit' });
  return [device, setDevice, device ? [] : [units]] as const;
}

export const DevicePicker = (props: ModelTreePickerProps) => (
  <ModelTreePicker treeviewName="ManageModelTree" placeHolder="选择设备" {...props} />
);
