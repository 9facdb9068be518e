import { usePickDevice, type TransformDeviceRow } from '~/core/equipment/usePickDevice';
import { Picker, type PickerProps } from '~/core/form/Picker';

/** A unit, or a node of one of its trees. */
export interface AnalysisObject {
  id: string;
  name: string;
  className: string;
}

export interface ModelTreePickerProps extends Omit<PickerProps, 'value' | 'onPress'> {
  value?: AnalysisObject;
  onValueChange: (object: AnalysisObject) => void;
  /** Any node unless given. */
  selectableClassNames?: readonly string[];
}

interface Props extends ModelTreePickerProps {
  treeviewName: string;
  /** Stands in the box as a value while nothing is chosen. */
  word?: string;
}

const MEASURING_POINTS = ['MeasuringPoint', 'WGHMeasuringPoint'];
const withoutMeasuringPoints: TransformDeviceRow = row => !MEASURING_POINTS.includes(row.data?.className ?? '');

/** The box that picks what is analysed from a view of the device tree. */
export function ModelTreePicker({ treeviewName, word, value, onValueChange, selectableClassNames, ...box }: Props) {
  const pickDevice = usePickDevice();
  const pick = async () => {
    const answer = await pickDevice({
      treeviewName,
      defaultPickedDeviceIds: value && [value.id],
      transform: withoutMeasuringPoints,
      pickable: selectableClassNames,
    });
    const node = answer.type === 'Picked' ? answer.nodes[0] : undefined;
    if (node) onValueChange({ id: String(node.entityId), name: node.name ?? '', className: node.className ?? '' });
  };
  return <Picker value={value?.name ?? word} onPress={() => void pick()} {...box} />;
}
