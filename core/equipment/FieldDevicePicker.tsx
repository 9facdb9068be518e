import type { FieldInput } from '~/core/form/useFieldInput';
import { PickerField, type PickerFieldProps } from '~/core/pick/PickerField';

import { usePickDevice } from './usePickDevice';

/** A device as forms hold it. */
export interface DeviceFieldValue {
  id: string;
  name?: string | null;
  className?: string;
}

interface DeviceProps extends Omit<PickerFieldProps, 'name' | 'label' | 'field' | 'style' | 'contentStyle'> {
  selectableClassNames?: string | readonly string[];
  style?: PickerFieldProps['contentStyle'];
}

export interface FieldDevicePickerProps extends PickerFieldProps {
  disable?: boolean;
  /** Of the box, and of what it lets pick. */
  deviceProps?: DeviceProps;
  /** Takes the new value in place of the field, which it may then change itself. */
  onValueChange?: (value: DeviceFieldValue, input: FieldInput['input']) => void;
}

/** A row to pick a device in. */
export function FieldDevicePicker({
  disable,
  contentStyle,
  deviceProps: { selectableClassNames, style = contentStyle, ...box } = {},
  onValueChange,
  ...props
}: FieldDevicePickerProps) {
  const pick = usePickDevice();
  return (
    <PickerField<DeviceFieldValue>
      disabled={disable}
      placeHolder="选择用电单位"
      {...props}
      {...box}
      contentStyle={style}
      textOf={value => value?.name}
      onOpen={(value, onChange, input) =>
        void pick({
          pickable: selectableClassNames,
          defaultPickedDeviceIds: value && [value.id],
          onPicked: ({ nodes: [device] }) => {
            if (!device) return;
            const picked = { id: String(device.entityId), name: device.name, className: device.className };
            if (onValueChange) onValueChange(picked, input);
            else onChange(picked);
          },
        })
      }
    />
  );
}
