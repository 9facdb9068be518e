import { PickerField, type PickerFieldProps } from '~/core/pick/PickerField';
import { usePickList } from '~/core/pick/usePickList';

interface Option {
  name: string;
  value: string | number;
}

const conclusions: Option[] = [
  { name: '合格', value: '1' },
  { name: '不合格', value: '0' },
];

/** A row to pick a verdict in; the form holds the whole option. */
export function FieldTestResultPicker({ options = conclusions, ...props }: PickerFieldProps & { options?: readonly Option[] }) {
  const pick = usePickList();
  return (
    <PickerField<Option>
      {...props}
      textOf={option => option?.name}
      onOpen={(_, onChange) => pick({ data: options, onFinish: ([option]) => option && onChange(option) })}
    />
  );
}
