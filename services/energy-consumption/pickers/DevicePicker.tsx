import { useState } from 'react';

import { useAppSelector } from '~/core/store/hooks';
import { ModelTreePicker, type AnalysisObject, type ModelTreePickerProps } from '~/services/energy/ModelTreePicker';

import { FactorySelectors } from '../state/factory';

/** What one screen analyses. It starts as the active unit, once there is one, and does not follow a later change of that. */
export function useDevice() {
  const [device, setDevice] = useState<AnalysisObject>();
  const unit = useAppSelector(state => (device ? undefined : FactorySelectors.factoryState(state).active));
  if (!device && unit) setDevice({ id: unit.id, name: unit.name, className: 'EnterpriseUnit' });
  return [device, setDevice] as const;
}

export const DevicePicker = (props: ModelTreePickerProps) => (
  <ModelTreePicker treeviewName="ManageModelTree" placeHolder="选择设备" {...props} />
);
