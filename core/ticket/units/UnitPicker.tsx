import { use, type ComponentType } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import type { OwnFieldProps } from '~/core/fields/FormRows';
import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { FieldInputItem } from '~/core/form/FieldInputItem';
import { Picker } from '~/core/form/Picker';
import { usePickList } from '~/core/pick/usePickList';

import type { Unit } from './units';

export interface UnitPickerProps {
  value?: Unit;
  onValueChange?: (unit: Unit) => void;
  style?: StyleProp<ViewStyle>;
  disable?: boolean;
  showAll?: boolean;
}

interface Props extends UnitPickerProps {
  units: readonly Unit[];
  isLoading: boolean;
  /** Asked by the list itself where it opens without any. */
  load: () => Promise<readonly Unit[]>;
}

/** The box that shows a unit, and opens the list of them. */
export function UnitPicker({ value, onValueChange, style, disable, units, isLoading, load }: Props) {
  const pick = usePickList();
  const choose = () =>
    pick({ title: '选择单位', data: units.length > 0 ? units : load, onFinish: ([unit]) => unit && onValueChange?.(unit) });
  return <Picker value={value?.name} placeHolder="请选择" style={style} disabled={disable} isPending={isLoading} onPress={choose} />;
}

/** Makes a form's row of such a box. It never offers "全部". */
export const asField = (Box: ComponentType<UnitPickerProps>) =>
  function FieldUnit({ name, label, field, disabled = use(FormReadOnlyContext) }: OwnFieldProps) {
    return (
      <FieldInputItem name={name} label={label} field={field}>
        {({ input }) => <Box value={input.value as Unit | undefined} onValueChange={input.onChange} disable={disabled} showAll={false} />}
      </FieldInputItem>
    );
  };
